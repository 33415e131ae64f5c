import type { LibraryRecord } from '@tuvo/kiremo'
import { HOME_GAME_SCALE_IDS, type HomeGameSettings, MAX_HOME_GAME_ROUNDS } from '@tuvo/lessons'
import { MAIN_LEVELS } from '@tuvo/theory'
import { Button } from '@tuvo/ui'
import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { listSets } from '../../../classroom/sets'
import type { SetRecord } from '../../../db'
import { levelName } from '../../../i18n'
import { listLivePieces } from '../../../library/livePieces'
import { SelectField } from '../SelectField'
import { useSendToClass } from './useSendToClass'

type LivePiece = Pick<LibraryRecord, 'id' | 'title' | 'file'>

/** A list of which the first item is chosen, until the teacher chooses another one. */
function useFirstOf<Item extends { id: string }>(load: () => Promise<Item[]>) {
  const [items, setItems] = useState<Item[]>([])
  const [chosenId, choose] = useState<string>()
  useEffect(() => {
    let isShown = true
    load().then((loaded) => {
      if (isShown) setItems(loaded)
    })
    return () => {
      isShown = false
    }
  }, [load])
  return { items, chosen: items.find(({ id }) => id === chosenId) ?? items[0], choose }
}

const roundChoices = Array.from({ length: MAX_HOME_GAME_ROUNDS }, (_, index) => {
  const label = String(index + 1)
  return { value: label, label }
})

/** Sends a set, a game or a piece of this device to the class. */
export function LiveSendBar() {
  const { t } = useTranslation()
  const sets = useFirstOf<SetRecord>(listSets)
  const pieces = useFirstOf<LivePiece>(listLivePieces)
  const [game, setGame] = useState<HomeGameSettings>({ rounds: 3, level: 'kutu', scaleId: 'major' })
  const { send, outcome } = useSendToClass()

  return (
    <div className="send-bar">
      <div className="desk-line">
        <SelectField
          label={t('teacher.live.rounds')}
          choices={roundChoices}
          value={String(game.rounds)}
          onChoose={(rounds) => setGame({ ...game, rounds: Number(rounds) })}
        />
        <SelectField
          label={t('teacher.classes.level')}
          choices={MAIN_LEVELS.map((value) => ({ value, label: levelName(value, t) }))}
          value={game.level}
          onChoose={(level) => setGame({ ...game, level })}
        />
        <SelectField
          label={t('teacher.live.scale')}
          choices={HOME_GAME_SCALE_IDS.map((value) => ({
            value,
            label: t(`teacher.live.scales.${value}`),
          }))}
          value={game.scaleId}
          onChoose={(scaleId) => setGame({ ...game, scaleId })}
        />
        <Button onClick={() => send({ kind: 'home_game', payload: game })}>
          {t('teacher.live.sendHome')}
        </Button>
      </div>
      <div className="desk-line">
        <SelectField
          label={t('teacher.live.pickSet')}
          choices={
            sets.chosen
              ? sets.items.map(({ id, set }) => ({ value: id, label: set.title }))
              : [{ value: '', label: t('teacher.live.noSets') }]
          }
          value={sets.chosen?.id ?? ''}
          onChoose={sets.choose}
        />
        <Button
          disabled={!sets.chosen}
          onClick={() =>
            sets.chosen && send({ kind: 'dictation_set', payload: { set: sets.chosen.set } })
          }
        >
          {t('teacher.live.sendSet')}
        </Button>
      </div>
      <div className="desk-line">
        <SelectField
          label={t('teacher.live.pickPiece')}
          choices={
            pieces.chosen
              ? pieces.items.map(({ id, title }) => ({ value: id, label: title }))
              : [{ value: '', label: t('teacher.live.noPieces') }]
          }
          value={pieces.chosen?.id ?? ''}
          onChoose={pieces.choose}
        />
        <Button
          disabled={!pieces.chosen}
          onClick={() => {
            if (!pieces.chosen) return
            const { title, file } = pieces.chosen
            void send({ kind: 'piece', payload: { title, file } })
          }}
        >
          {t('teacher.live.sendPiece')}
        </Button>
      </div>
      <p role="status">{outcome && t(`teacher.live.sent.${outcome}`)}</p>
    </div>
  )
}

import { applySpotChange, toDegreeNote, totalLength } from '@tuvo/lessons'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import {
  Controls,
  GameArea,
  type GameProps,
  ListenButton,
  notesToEvents,
  Prompt,
  StoneRow,
  useGamePlayer,
  useModel,
} from '../../kit'

/** The silence between the two tunes. */
const GAP_SEC = 0.8

/** Two tunes that differ in one stone: the child finds it in the second. */
export default function SpotGame({ env, play, config: { change } }: GameProps<'spot'>) {
  const { t } = useTranslation()
  const first = play.map(toDegreeNote)
  const second = applySpotChange(play, change).map(toDegreeNote)
  const [picked, setPicked] = useState(env.isDone ? change.index : undefined)
  const player = useGamePlayer(env)
  const from = totalLength(first) * env.stepSec + GAP_SEC
  const bothTunes = () => [
    ...notesToEvents(first, env.stepSec, { tag: (i) => `a${i}` }),
    ...notesToEvents(second, env.stepSec, { tag: (i) => `b${i}`, from }),
  ]
  const model = useModel(env, player, bothTunes, { onStart: () => setPicked(undefined) })
  const isLocked = !model.isHeard || model.isDisabled || picked !== undefined

  const pick = (index: number) => {
    setPicked(index)
    if (index === change.index) return env.onOk()
    env.onNo(t('ek.verdict.askNo'))
    model.again()
  }
  const stateOf = (index: number) => {
    if (picked === index) return index === change.index ? 'ok' : 'no'
    return player.isLit(`b${index}`) ? 'lit' : 'idle'
  }
  return (
    <GameArea
      kind="spot"
      squares={Math.max(totalLength(first), totalLength(second))}
      facts={{
        heard: model.isHeard,
        busy: player.isPlaying || picked !== undefined,
        change: change.index,
      }}
    >
      <Prompt>{t('ek.game.spotPrompt')}</Prompt>
      <StoneRow
        on="rail"
        name={t('ek.game.spotFirst')}
        notes={first}
        stateOf={(i) => (player.isLit(`a${i}`) ? 'lit' : 'idle')}
        testId="yol-spot-a"
      />
      <StoneRow
        on="tray"
        name={t('ek.game.spotSecond')}
        notes={second}
        stateOf={stateOf}
        disabled={isLocked}
        onPick={pick}
        testId="yol-spot-b"
      />
      <Controls>
        <ListenButton model={model} testId="yol-spot-play">
          {t('ek.game.spotPlay')}
        </ListenButton>
      </Controls>
    </GameArea>
  )
}

import { joinClasses } from '@tuvo/ui'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOnay, IkonOynat, IkonTekrar } from '../../../components/ikon'
import {
  evenNotes,
  GameArea,
  GameButton,
  type GameProps,
  notesToEvents,
  Prompt,
  shuffle,
  useGamePlayer,
  useMark,
  useSoundCheck,
} from '../../kit'
import { rightCard } from './rules'

const TUNE = [1, 3, 5, 3, 5, 1]
const BPMS = [80, 120]
const WRONG_MS = 900
const PRAISE_MS = 400

/** One tune at two speeds: which was the faster one? */
export function TempoWhich({ env, config }: Pick<GameProps<'tempo'>, 'env' | 'config'>) {
  const { t } = useTranslation()
  const { pick = 'faster' } = config
  const [bpms] = useState(() => shuffle(config.bpms ?? BPMS))
  const [heard, setHeard] = useState([false, false])
  const [latest, setLatest] = useState(-1)
  const [isSolved, setIsSolved] = useState(false)
  const [wrong, setWrong] = useMark<number>(WRONG_MS)
  const player = useGamePlayer(env)
  const playing = player.isPlaying ? latest : -1
  const sound = useSoundCheck()
  const answer = rightCard(bpms, pick)
  const isLocked = isSolved || env.isDone
  const areHeard = heard.every(Boolean)

  const listen = (card: number) => {
    setLatest(card)
    player.hear(notesToEvents(evenNotes(TUNE), 60 / bpms[card]), () =>
      setHeard((flags) => flags.map((isHeard, at) => isHeard || at === card)),
    )
  }
  const choose = (card: number) => {
    if (card === answer) {
      setIsSolved(true)
      return player.soon(env.onOk, PRAISE_MS)
    }
    setWrong(card)
    setHeard([false, false])
    env.onNo(t('e3b.tempo.noWhich'))
  }
  const lookOf = (card: number) => {
    if (isLocked && card === answer) return 'ok'
    if (card === wrong) return 'no'
    return card === playing ? 'lit' : undefined
  }
  const marks = { ok: <IkonOnay />, no: <IkonTekrar />, lit: undefined }
  return (
    <GameArea kind="tempo" facts={{ task: 'which', answer, heard: heard.map(Number).join() }}>
      <Prompt testId="yol-tempo-prompt">
        {t(pick === 'slower' ? 'e3b.tempo.whichPromptSlower' : 'e3b.tempo.whichPromptFaster')}
      </Prompt>
      <div className="tempo-cards">
        {bpms.map((_, card) => {
          const look = lookOf(card)
          return (
            <div
              key={card}
              role="group"
              aria-label={t('e3b.tempo.pickThis', { n: card + 1 })}
              className={joinClasses('tempo-card', look && `is-${look}`)}
              data-testid={`yol-tempo-card-${card}`}
            >
              <b className="tempo-number">{(look && marks[look]) ?? card + 1}</b>
              <GameButton
                icon={<IkonOynat />}
                isPrimary={heard.indexOf(false) === card}
                glows={env.help >= 1 && !heard[card]}
                disabled={isLocked || playing >= 0}
                label={t('e3b.tempo.listen', { n: card + 1 })}
                testId={`yol-tempo-listen-${card}`}
                onClick={() => sound.whenSounding(() => listen(card))}
              >
                {t('e3a.common.listen')}
              </GameButton>
              <GameButton
                disabled={isLocked || playing >= 0 || !areHeard}
                testId={`yol-tempo-pick-${card}`}
                onClick={() => choose(card)}
              >
                {t(pick === 'slower' ? 'e3b.tempo.pickSlower' : 'e3b.tempo.pickFaster')}
              </GameButton>
            </div>
          )
        })}
      </div>
      <p className="tempo-status" role="status" data-testid="yol-tempo-status">
        {!areHeard && !isLocked && t(sound.isSilent ? 'e4c.noAudio' : 'e3b.tempo.heardFirst')}
      </p>
    </GameArea>
  )
}

import { toDegreeNote, totalLength } from '@tuvo/lessons'
import { type CSSProperties, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOnay } from '../../../components/ikon'
import {
  ChoiceCard,
  GameArea,
  GameButton,
  type GameProps,
  Prompt,
  retryDelayMs,
  useMark,
} from '../../kit'
import { EchoRows } from './EchoRows'
import { EchoSign } from './EchoSign'
import { entrySquare } from './rules'
import { useCanon } from './useCanon'

/** The echo may begin at several places: at which does it sound well? */
export function FitEcho({ env, play, config }: GameProps<'canon'>) {
  const { t } = useTranslation()
  const { offsets = [], ok = [], follower = 'low' } = config
  const notes = play.map(toDegreeNote)
  const { player, soundsAt } = useCanon(env, notes, follower)
  const [heard, setHeard] = useState<readonly number[]>([])
  const [shown, setShown] = useState<number>()
  const [wrong, setWrong] = useMark<number>(retryDelayMs())
  const isLocked = player.isPlaying || env.isDone
  const next = offsets.find((offset) => !heard.includes(offset))

  const listen = (offset: number) => {
    if (!heard.includes(offset)) setHeard([...heard, offset])
    setShown(offset)
    player.play(soundsAt(offset))
  }
  const pick = (offset: number) => {
    if (next !== undefined) return env.onNo(t('e3c.canon.hearAll'))
    if (ok.includes(offset)) return env.onOk()
    setWrong(offset)
    env.onNo(t('e3c.canon.hintFit'))
  }
  const stateOf = (offset: number) => {
    if (player.isPlaying && offset === shown) return 'lit'
    if (offset === wrong) return 'retry'
    return offset === next && !isLocked ? 'next' : 'idle'
  }
  return (
    <GameArea
      kind="canon"
      squares={totalLength(notes) + entrySquare(notes, Math.max(...offsets))}
      facts={{
        task: 'fit',
        playing: player.isPlaying,
        heard: heard.join(),
        done: env.isDone,
        written: '',
      }}
    >
      <Prompt>{next !== undefined && t('e3c.canon.hearAll')}</Prompt>
      <EchoRows
        notes={notes}
        follower={follower}
        player={player}
        shift={shown === undefined ? undefined : entrySquare(notes, shown)}
      />
      <div
        className="choice-cards canon-answers"
        style={{ '--columns': offsets.length } as CSSProperties}
      >
        {offsets.map((offset) => (
          <div key={offset} className="canon-fit" data-testid={`yol-canon-fit-${offset}`}>
            <ChoiceCard
              state={stateOf(offset)}
              disabled={isLocked}
              testId={`yol-canon-listen-${offset}`}
              onClick={() => listen(offset)}
            >
              <EchoSign late={offset} />
              {t('e3c.canon.listenN', { n: offset })}
            </ChoiceCard>
            <GameButton
              icon={<IkonOnay />}
              disabled={isLocked}
              testId={`yol-canon-pick-${offset}`}
              onClick={() => pick(offset)}
            >
              {t('e3c.canon.pickN', { n: offset, count: offset })}
            </GameButton>
          </div>
        ))}
      </div>
    </GameArea>
  )
}

import { arrowsReadSolution } from '@tuvo/lessons'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import {
  GameArea,
  type GameEnv,
  GameStone,
  MiniPad,
  Prompt,
  rowsOfDegrees,
  tuneEvents,
  tuneStepSec,
  useEchoes,
  useGamePlayer,
} from '../../kit'
import { ArrowCard } from './ArrowCard'
import { checkReadTap, type ReadLevel } from './rules'

/** The child plays what the arrows say. */
export function ArrowsRead({ env, level }: { env: GameEnv; level: ReadLevel }) {
  const { t } = useTranslation()
  const { start, arrows, degrees } = level
  const [played, setPlayed] = useState<readonly number[]>(() =>
    env.isDone ? (arrowsReadSolution(start, arrows, degrees) ?? [start]) : [start],
  )
  const player = useGamePlayer(env)
  const echoes = useEchoes()
  const spacing = tuneStepSec(env.stepSec)
  const next = played.length - 1
  const isSolved = next === arrows.length

  const tap = (degree: number) => {
    const hint = checkReadTap(arrows[next], played[next], degree, degrees)
    if (hint) {
      player.touch(degree, { dur: spacing })
      if (!echoes.isEcho(degree)) env.onNo(t(`e4a.arrows.read.no.${hint}`))
      return
    }
    echoes.answered(degree)
    const tune = [...played, degree]
    setPlayed(tune)
    if (tune.length > arrows.length) player.play(tuneEvents(tune, spacing), env.onOk)
    else player.touch(degree, { dur: spacing })
  }
  const stateOf = (index: number) => {
    if (player.isLit(index + 1) || index === next) return 'next'
    return index < next ? 'done' : 'idle'
  }
  return (
    <GameArea
      kind="arrows"
      squares={2 * (arrows.length + 1)}
      facts={{ mode: 'read', idx: next, played: played.join() }}
    >
      <Prompt
        task={t('e4a.arrows.read.goal')}
        said={t('e4a.arrows.read.said')}
        testId="yol-arrows-goal"
      />
      <div className="game-row g-rail arrow-row" role="group" aria-label={t('e4a.arrows.slots')}>
        <GameStone
          degree={start}
          len={2}
          state={next === 0 || player.isLit(0) ? 'lit' : 'idle'}
          testId="yol-arrows-start"
        />
        {arrows.map((arrow, index) => (
          <ArrowCard
            key={index}
            arrow={arrow}
            state={stateOf(index)}
            label={t(`e4a.arrows.name.${arrow}`)}
            testId={`yol-arrows-want-${index}`}
          />
        ))}
      </div>
      <MiniPad
        again="each"
        rows={rowsOfDegrees(env.rows, degrees)}
        lit={played.find((_, index) => player.isLit(index))}
        disabled={isSolved || env.isDone}
        onTap={tap}
      />
    </GameArea>
  )
}

import { checkOwnMotif, ownMotifLength, ownMotifSolution, type StampLevel } from '@tuvo/lessons'
import { useState } from 'react'
import { flows, type GameEnv, type GameProps, Rounds, useTunePool } from '../../kit'
import { stampKeys } from './rules'
import { StampBoard } from './StampBoard'
import { StampWriter } from './StampWriter'
import './stamp.css'

/** A motif is a stamp: printed again, higher up or lower down, it becomes a piece. */
export default function StampGame({ env, config, week }: GameProps<'stamp'>) {
  const [carried, setCarried] = useState<readonly number[]>([])
  return (
    <Rounds env={env} flow={flows.motif} rounds={config.levels}>
      {(env, level) =>
        level.motif ? (
          <StampBoard env={env} sheet={{ ...level, motif: level.motif }} />
        ) : (
          <OwnMotif env={env} level={level} week={week} carried={carried} onWritten={setCarried} />
        )
      }
    </Rounds>
  )
}

interface OwnMotifProps {
  env: GameEnv
  level: StampLevel
  week: number
  carried: readonly number[]
  onWritten: (motif: number[]) => void
}

/** What the child last made in this lesson, if its beginning can win the round. */
function useLessonMotif(env: GameEnv, level: StampLevel, week: number): number[] | undefined {
  const isWanted = level.own?.from === 'lesson'
  const pool = useTunePool({ week, fromLesson: isWanted, order: 'saved', rows: env.rows })
  const [piece] = pool.filter(({ source }) => source === 'lesson').slice(-1)
  const motif = piece?.notes.slice(0, ownMotifLength(level.own ?? {}))
  const { degrees } = stampKeys(level, env.rows)
  return isWanted && motif && checkOwnMotif(level, motif, degrees) === 'ok' ? motif : undefined
}

function OwnMotif({ env, level, week, carried, onWritten }: OwnMotifProps) {
  const lessonMotif = useLessonMotif(env, level, week)
  const [written, setWritten] = useState<number[] | undefined>()
  const [isRewriting, setIsRewriting] = useState(false)
  const { degrees } = stampKeys(level, env.rows)
  const example = env.isDone ? ownMotifSolution(level, degrees) : undefined
  const motif = written ?? (isRewriting ? undefined : (lessonMotif ?? example))
  if (!motif)
    return (
      <StampWriter
        env={env}
        level={level}
        initial={carried}
        onAccept={(own) => {
          setWritten(own)
          onWritten(own)
        }}
      />
    )
  const rewrite = () => {
    setWritten(undefined)
    setIsRewriting(true)
  }
  return (
    <StampBoard
      env={env}
      sheet={{ ...level, motif }}
      own={{ from: written || !lessonMotif ? 'write' : 'lesson', onRewrite: rewrite }}
    />
  )
}

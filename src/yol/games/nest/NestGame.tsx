import {
  type NestLevel,
  nestNeighbours,
  nestPathStatus,
  nestSolution,
  nestVisitCount,
} from '@tuvo/lessons'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { WorldOrFlat } from '../../dunya'
import {
  Controls,
  flows,
  GameArea,
  GameButton,
  type GameEnv,
  GamePicture,
  type GameProps,
  type GameStoneState,
  Prompt,
  Rounds,
  tuneEvents,
  tuneStepSec,
  useGamePlayer,
  useMark,
} from '../../kit'
import { NestMap } from './NestMap'
import { NestWorld } from './NestWorld'
import { fitNestCamera } from './rules'
import './nest.css'

const RESET_MS = 1400

/** Stones joined by planks. Zunu walks over them and must come home, by the rules of each level. */
export default function NestGame({ env, config: { levels } }: GameProps<'nest'>) {
  return (
    <Rounds env={env} flow={flows.puzzle} rounds={levels}>
      {(env, level) => <NestRound env={env} level={level} levels={levels} />}
    </Rounds>
  )
}

interface NestRoundProps {
  env: GameEnv
  level: NestLevel
  levels: readonly NestLevel[]
}

function NestRound({ env, level, levels }: NestRoundProps) {
  const { t } = useTranslation()
  const { stones, start } = level
  const [path, setPath] = useState(() => (env.isDone && nestSolution(level)) || [start])
  const [shakes, setShakes] = useState(0)
  const [isLost = false, setLost] = useMark<boolean>(RESET_MS, () => setPath([start]))
  const player = useGamePlayer(env)
  const spacing = tuneStepSec(env.stepSec)
  const here = path[path.length - 1]!
  const isHome = nestPathStatus(level, path).status === 'ok'
  const isLocked = isHome || isLost || env.isDone
  const neighbours = nestNeighbours(level, here)
  const degreeOf = (stone: number) => stones[stone] ?? 1

  const tap = (stone: number) => {
    if (isLocked || stone === here) return
    if (!neighbours.includes(stone)) return setShakes(shakes + 1)
    const walk = [...path, stone]
    const verdict = nestPathStatus(level, walk)
    setPath(walk)
    if (verdict.status === 'ok')
      return player.play(tuneEvents(walk.map(degreeOf), spacing), env.onOk)
    player.touch(degreeOf(stone), { dur: spacing })
    if (verdict.status !== 'no') return
    setShakes(shakes + 1)
    if (verdict.reset) setLost(true)
    env.onNo(t(`e4a.nest.no.${verdict.why}`))
  }
  const stateOf = (stone: number): GameStoneState => {
    const isSounding = path.some((walked, at) => walked === stone && player.isLit(at))
    if (isSounding || (stone === here && !player.isPlaying)) return 'lit'
    return path.includes(stone) ? 'sel' : 'idle'
  }
  const map = { level, path, neighbours, isLocked, isLost, isHome, stateOf, onTap: tap }
  const hops = path.length - 1
  return (
    <GameArea kind="nest" facts={{ goal: level.goal, path: path.join(), locked: isLocked }}>
      <Prompt
        task={useGoal(level)}
        said={level.goal === 'steps' ? t('e4a.nest.saidSteps', { n: level.n }) : undefined}
        testId="yol-nest-goal"
      />
      <GamePicture>
        <WorldOrFlat
          fits={(box) => fitNestCamera(levels, box).fits}
          world={(box) => <NestWorld {...map} levels={levels} box={box} shakes={shakes} />}
          flat={<NestMap {...map} />}
        />
      </GamePicture>
      <Controls>
        <output className="nest-count" data-testid="yol-nest-count">
          {level.goal === 'steps' && t('e4a.nest.hopsOf', { m: hops, n: level.n })}
          {level.goal === 'visit' &&
            t('e4a.nest.stonesOf', { v: Math.min(nestVisitCount(path), level.k), k: level.k })}
          {level.goal === 'loop' && t('e4a.nest.hops', { m: hops })}
        </output>
        <GameButton
          disabled={isLocked || hops === 0}
          testId="yol-nest-again"
          onClick={() => setPath([start])}
        >
          {t('e4a.again')}
        </GameButton>
      </Controls>
    </GameArea>
  )
}

function useGoal(level: NestLevel): string {
  const { t } = useTranslation()
  switch (level.goal) {
    case 'steps':
      return t('e4a.nest.goalSteps', { n: level.n })
    case 'visit':
      return t('e4a.nest.goalVisit', { k: level.k })
    case 'loop':
      return t('e4a.nest.goalLoop')
  }
}

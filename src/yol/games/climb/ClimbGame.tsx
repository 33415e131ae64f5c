import type { ClimbLevel } from '@tuvo/lessons'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { WorldOrFlat } from '../../dunya'
import {
  flows,
  GameArea,
  type GameEnv,
  GamePicture,
  type GameProps,
  MiniPad,
  Prompt,
  Rounds,
  tuneEvents,
  tuneStepSec,
  useEchoes,
  useGamePlayer,
  useMark,
  useWalk,
} from '../../kit'
import { ClimbPeak } from './ClimbPeak'
import { ClimbWorld } from './ClimbWorld'
import { checkClimbTap } from './rules'
import './climb.css'

const WOBBLE_MS = 700
const LEAST_HEIGHT = 150

/** A mountain whose ledges are as high as their notes: each right pad takes Zunu further up. */
export default function ClimbGame({ env, config }: GameProps<'climb'>) {
  return (
    <Rounds env={env} flow={flows.puzzle} rounds={config.levels}>
      {(env, level) => <ClimbRound env={env} level={level} />}
    </Rounds>
  )
}

function ClimbRound({ env, level }: { env: GameEnv; level: ClimbLevel }) {
  const { t } = useTranslation()
  const { route, plain = false } = level
  const top = route.length - 1
  const [position, setPosition] = useState(env.isDone ? top : 0)
  const [shakes, setShakes] = useState(0)
  const [wobble = false, setWobble] = useMark<boolean>(WOBBLE_MS)
  const player = useGamePlayer(env)
  const echoes = useEchoes()
  const walk = useWalk(player, route.length)
  const spacing = tuneStepSec(env.stepSec)
  const isOnTop = position === top

  const tap = (degree: number) => {
    const verdict = checkClimbTap(level, position, degree)
    if (verdict !== 'ok') {
      player.touch(degree, { dur: spacing })
      if (echoes.isEcho(degree)) return
      setWobble(true)
      setShakes(shakes + 1)
      return env.onNo(t(verdict === 'higher' ? 'e4a.climb.noHigher' : 'e4a.climb.noLower'))
    }
    echoes.answered(degree)
    setPosition(position + 1)
    if (position + 1 < top) player.touch(degree, { dur: spacing })
    else player.play(tuneEvents(route, spacing), env.onOk)
  }
  const climb = {
    level,
    position,
    here: walk ?? position,
    isOnTop,
    isWalking: walk !== undefined,
    wobble,
    shakes,
  }
  return (
    <GameArea kind="climb" facts={{ pos: position, route: route.join(), plain }}>
      <Prompt task={plain ? t('e4a.climb.goalPlain') : undefined} testId="yol-climb-goal">
        {plain ? undefined : t('e4a.climb.goal')}
      </Prompt>
      <GamePicture>
        <WorldOrFlat
          fits={({ h }) => h >= LEAST_HEIGHT}
          world={(box) => <ClimbWorld {...climb} box={box} />}
          flat={<ClimbPeak {...climb} />}
        />
      </GamePicture>
      <MiniPad
        again="each"
        rows={env.rows}
        lit={player.isPlaying && walk !== undefined ? route[walk] : undefined}
        disabled={isOnTop || env.isDone}
        onTap={tap}
      />
    </GameArea>
  )
}

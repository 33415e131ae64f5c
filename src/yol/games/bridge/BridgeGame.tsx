import { type BridgeLevel, bridgeWalk, DEFAULT_PILLARS, expandLevels } from '@tuvo/lessons'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { WorldOrFlat } from '../../dunya'
import {
  Controls,
  clearSlot,
  emptySlots,
  evenNotes,
  flows,
  GameArea,
  type GameEnv,
  GamePicture,
  type GameProps,
  GameStone,
  notesToEvents,
  Prompt,
  placeInSlot,
  Rounds,
  type Slots,
  useGamePlayer,
  useMark,
  useOneShot,
  useWalk,
} from '../../kit'
import { BridgeWorld } from './BridgeWorld'
import { FlatBridge } from './FlatBridge'
import { bridgeStops, bridgeTray, fitBridgeCamera, isBridgeWhole, stopOfWalk } from './rules'
import './bridge.css'

const NEIGHBOUR_SEC = 0.5
const WALK_SEC = 0.42
const SHARE = 0.85
const WRONG_MS = 900
const BEFORE_WALK_MS = 1800

/** A bridge of notes with gaps: by ear the child finds the stone that fits between two others. */
export default function BridgeGame({ env, config }: GameProps<'bridge'>) {
  const [levels] = useState(() => expandLevels(config))
  return (
    <Rounds env={env} flow={flows.round} rounds={levels}>
      {(env, level) => <BridgeRound env={env} level={level} levels={levels} />}
    </Rounds>
  )
}

interface BridgeRoundProps {
  env: GameEnv
  level: BridgeLevel
  levels: readonly BridgeLevel[]
}

function BridgeRound({ env, level, levels }: BridgeRoundProps) {
  const { t } = useTranslation()
  const { blind = false, dir = 'up', pillars = DEFAULT_PILLARS } = level
  const [stops] = useState(() => bridgeStops(level))
  const [tray] = useState(() => bridgeTray(level))
  const missing = stops.flatMap(({ gap, d }) => (gap === undefined ? [] : [d]))
  const [laid, setLaid] = useState<Slots<number>>(() =>
    env.isDone ? missing : emptySlots(missing.length),
  )
  const [chosen, setChosen] = useState<number>()
  const [isWalking, setIsWalking] = useState(env.isDone)
  const sweep = (gap: number) => setLaid((now) => clearSlot(now, gap))
  const [wrong, setWrong] = useMark<number>(WRONG_MS, sweep)
  const player = useGamePlayer(env)
  const route = bridgeWalk(pillars, dir)
  const walked = useWalk(player, route.length)
  const isWhole = isBridgeWhole(stops, laid)
  const isLocked = isWalking || env.isDone

  useOneShot(isWhole && !isWalking ? BEFORE_WALK_MS : undefined, () => {
    setIsWalking(true)
    player.play(notesToEvents(evenNotes(route), WALK_SEC, { share: SHARE }), env.onOk)
  })

  /** Plays the two neighbours of a gap, with the stone between them if there is one. */
  const playAround = (gap: number, stone: number[]) => {
    const at = stops.findIndex((stop) => stop.gap === gap)
    const degrees = [stops[at - 1].d, ...stone, stops[at + 1].d]
    const tag = (index: number) => `d${degrees[index]}`
    player.play(notesToEvents(evenNotes(degrees), NEIGHBOUR_SEC, { share: SHARE, tag }))
  }
  const choose = (degree: number) => {
    player.touch(degree, { dur: NEIGHBOUR_SEC * SHARE })
    setChosen(degree)
  }
  const tapGap = (gap: number) => {
    if (isLocked) return
    if (chosen === undefined) {
      if (laid[gap] === undefined) playAround(gap, [])
      return
    }
    const rest = wrong === undefined ? laid : clearSlot(laid, wrong)
    const next = placeInSlot(rest, gap, chosen)
    const fits = stops.some((stop) => stop.gap === gap && stop.d === chosen)
    setChosen(undefined)
    setLaid(next)
    setWrong(fits ? undefined : gap)
    playAround(gap, [chosen])
    if (!fits) env.onNo(t('e4b.bridge.no'))
  }
  const here = walked === undefined || env.isDone ? 0 : stopOfWalk(walked, stops.length)
  const isLit = (degree: number) =>
    player.isLit(`d${degree}`) || route.some((d, index) => d === degree && player.isLit(index))
  const river = {
    stops,
    laid,
    wrong,
    isChoosing: chosen !== undefined,
    isHidden: blind && !isWalking,
    isLocked,
    here,
    isCrossed: isWalking && env.isDone,
    isLit,
    onGap: tapGap,
  }
  const prompt = chosen !== undefined ? 'pick' : blind ? 'promptBlind' : 'prompt'
  const inTray = tray.filter((degree) => !laid.includes(degree))
  return (
    <GameArea
      kind="bridge"
      facts={{
        phase: isWalking ? (env.isDone ? 'done' : 'walk') : 'build',
        dir,
        blind,
        expected: missing.join(),
        fill: laid.map((degree) => degree ?? '_').join(),
        tray: tray.join(),
        lit: [...route, ...tray].find(isLit) ?? -1,
      }}
    >
      <Prompt testId="yol-bridge-prompt">{t(`e4b.bridge.${prompt}`)}</Prompt>
      <GamePicture>
        <WorldOrFlat
          fits={(box) => fitBridgeCamera(levels, box).fits}
          world={(box) => <BridgeWorld {...river} levels={levels} box={box} />}
          flat={<FlatBridge {...river} />}
        />
      </GamePicture>
      <Controls>
        <div
          className="game-row g-tray bridge-tray"
          role="group"
          aria-label={t('e4b.bridge.tray')}
          data-testid="yol-bridge-tray"
        >
          {inTray.map((degree, index) => (
            <GameStone
              key={degree}
              degree={degree}
              state={degree === chosen ? 'sel' : 'idle'}
              isHidden={blind}
              label={t('e4b.bridge.stone', { n: index + 1 })}
              disabled={isLocked}
              testId={`yol-bridge-stone-${degree}`}
              onClick={() => choose(degree)}
            />
          ))}
        </div>
      </Controls>
    </GameArea>
  )
}

import { type ElevatorLevel, expandLevels } from '@tuvo/lessons'
import { joinClasses } from '@tuvo/ui'
import { type CSSProperties, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { WorldOrFlat } from '../../dunya'
import {
  Controls,
  flows,
  GameArea,
  type GameEnv,
  GamePicture,
  type GameProps,
  GameStone,
  ListenButton,
  Prompt,
  Rounds,
  useGamePlayer,
  useModel,
} from '../../kit'
import { ElevatorWorld } from './ElevatorWorld'
import { FlatShaft } from './FlatShaft'
import { Roof } from './Roof'
import {
  checkStop,
  floorsOfRows,
  floorsPassed,
  floorTag,
  liftMoveMs,
  noteTag,
  rideSounds,
  routeSounds,
} from './rules'
import './elevator.css'

const SOLVED_MS = 900
const MANY_FLOORS = 5
/** The buttons beside the world; the styles know it too. */
const PANEL_WIDTH = 210

/** A house whose floors are notes: the child sends the lift to the ones that Zunu sings. */
export default function ElevatorGame({ env, config }: GameProps<'elevator'>) {
  return (
    <Rounds env={env} flow={flows.meter} rounds={expandLevels(config)}>
      {(env, level) => <ElevatorRound env={env} level={level} />}
    </Rounds>
  )
}

function ElevatorRound({ env, level }: { env: GameEnv; level: ElevatorLevel }) {
  const { t } = useTranslation()
  const { routes = [], blind = false } = level
  const floors = floorsOfRows(env.rows)
  const ground = floors[0] ?? 1
  const [round, setRound] = useState(env.isDone ? routes.length - 1 : 0)
  const route = routes[round] ?? []
  const [stops, setStops] = useState(env.isDone ? route : [])
  const [lift, setLift] = useState(stops[stops.length - 1] ?? ground)
  const [moveMs, setMoveMs] = useState(liftMoveMs(1))
  const [isHeard, setIsHeard] = useState(env.isDone)
  const [isSolved, setIsSolved] = useState(env.isDone)
  const [shakes, setShakes] = useState(0)
  /** The lift was sent since Zunu last sang. */
  const [isSent, setIsSent] = useState(false)
  const player = useGamePlayer(env)
  const model = useModel(env, player, () => routeSounds(route), {
    playsAsHelp: false,
    glowsAsHelp: !isHeard,
    cutsIn: true,
    onStart: () => setIsSent(false),
    onHeard: () => setIsHeard(true),
  })
  const isRiding = player.isPlaying && isSent
  const isLocked = isRiding || isSolved || env.isDone
  const isRevealed = !blind || isSolved

  const moveTo = (floor: number) => {
    setLift(floor)
    setMoveMs(liftMoveMs(Math.abs(floors.indexOf(floor) - floors.indexOf(lift))))
  }
  const passing = floors.find((floor) => player.isLit(floorTag(floor)))
  if (passing !== undefined && passing !== lift) moveTo(passing)

  const goOn = () => {
    if (round + 1 >= routes.length) return env.onOk()
    setRound(round + 1)
    setStops([])
    setIsHeard(false)
    setIsSolved(false)
    moveTo(ground)
  }
  const arrive = (floor: number) => {
    const next = [...stops, floor]
    const verdict = checkStop(route, next)
    if (verdict === 'higher' || verdict === 'lower') {
      setStops([])
      setShakes(shakes + 1)
      setLift(ground)
      setMoveMs(liftMoveMs(floors.indexOf(floor)))
      return env.onNo(t(`e4c.elevator.no.${verdict}`))
    }
    setStops(next)
    setLift(floor)
    if (verdict === 'ok') return
    setIsSolved(true)
    player.soon(goOn, SOLVED_MS)
  }
  const send = (floor: number) => {
    if (!isHeard) return env.onNo(t('e4c.elevator.hearFirst'))
    setIsSent(true)
    player.play(rideSounds(floorsPassed(lift, floor, floors)), () => arrive(floor))
  }
  const prompt = () => {
    const total = route.length
    if (!isHeard) return t(total > 1 ? 'e4c.elevator.hearRoute' : 'e4c.elevator.hear')
    if (total < 2) return t('e4c.elevator.send')
    return t('e4c.elevator.sendN', { n: Math.min(stops.length + 1, total), total })
  }
  const house = { floors, lift, moveMs, isRevealed, isSolved, shakes }
  const buttons = (
    <ol
      className="lift-floors"
      aria-label={t('e4c.elevator.building')}
      data-testid="yol-elevator-floors"
    >
      {[...floors].reverse().map((floor, index) => (
        <li key={floor} style={{ '--from-top': index + 1 } as CSSProperties}>
          <GameStone
            degree={floor}
            isHidden={!isRevealed}
            state={floor === lift ? 'lit' : 'idle'}
            label={t('e4c.elevator.floor', { n: floor })}
            disabled={isLocked}
            testId={`yol-elevator-floor-${floor}`}
            onClick={() => send(floor)}
          />
        </li>
      ))}
    </ol>
  )
  return (
    <GameArea
      isTall
      kind="elevator"
      facts={{
        route: route.join(),
        routes: routes.length,
        round,
        floors: floors.join(),
        lift,
        stops: stops.join(),
        heard: isHeard,
        moving: isRiding,
        blind,
        revealed: isRevealed,
      }}
    >
      <Prompt
        task={route.length > 1 ? t('e4c.elevator.goalRoute', { n: route.length }) : undefined}
        testId="yol-elevator-status"
      >
        {prompt()}
      </Prompt>
      <GamePicture>
        <div
          className={joinClasses('lift-scene', floors.length > MANY_FLOORS && 'has-many')}
          style={{ '--floors': floors.length } as CSSProperties}
        >
          <WorldOrFlat
            fits={({ w, h }) => w >= 520 && h >= 250}
            world={({ w, h }) => (
              <div className="lift-both">
                <ElevatorWorld {...house} box={{ w: w - PANEL_WIDTH, h }} />
                {buttons}
              </div>
            )}
            flat={
              <div className="dn-flat lift-flat">
                <div className="lift-house">
                  <Roof />
                  <FlatShaft {...house} />
                  {buttons}
                </div>
              </div>
            }
          />
        </div>
      </GamePicture>
      <Controls>
        <span className="lift-route">
          {routes.length > 1 && (
            <span data-testid="yol-elevator-round">
              {t('e4c.elevator.round', { n: round + 1, total: routes.length })}
            </span>
          )}
          {route.length > 1 && (
            <span className="g-pegs g-pegs--small" aria-hidden="true">
              {route.map((_, index) => (
                <i
                  key={index}
                  className={joinClasses(
                    index < stops.length && 'is-done',
                    player.isLit(noteTag(index)) && 'is-now',
                  )}
                />
              ))}
            </span>
          )}
        </span>
        <ListenButton
          model={model}
          isPrimary={!isHeard}
          disabled={isLocked}
          testId="yol-elevator-hear"
        >
          {t('e4c.elevator.play')}
        </ListenButton>
      </Controls>
    </GameArea>
  )
}

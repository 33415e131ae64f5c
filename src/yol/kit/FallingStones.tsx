import { joinClasses, stoneClass } from '@tuvo/ui'
import { Cloud } from '@tuvo/ui/drawing/toys'
import { type CSSProperties, useRef, useState } from 'react'
import { IkonOnay, IkonTekrar } from '../../components/ikon'
import { REDUCED_MOTION, useMediaQuery } from '../../platform'
import { DegreeNumber } from './GameStone'
import { MiniPad, type MiniPadProps } from './MiniPad'
import type { TimedDegree } from './taps'
import { useFrames } from './useFrames'
import type { TapRun } from './useTapRun'
import './falling-stones.css'

export const FALL_MS = 2200
/** A stone stays in its hole this long after its time. */
const STAY_MS = 250
/** A taller stone would hide its number behind the cloud. */
const MOST_TALL = 1.7

interface FallingTarget extends TimedDegree {
  /** Where notes differ in length, the longer ones are taller. */
  len?: number
}

interface FallingStonesProps {
  /** Names the parts for tests: "yol-rain-lanes". */
  kind: string
  run: TapRun
  windowMs: number
  targets: readonly FallingTarget[]
  /** One lane a degree, from left to right. */
  lanes: readonly number[]
  /** For each target whether it was caught. */
  hit: readonly boolean[]
  /** The run is over: what wasn't caught shows it. */
  isJudged: boolean
  /** The stone that sounds while the tune is shown. */
  litIndex?: number
  /** The pads under the lanes, to catch the stones with. */
  pads: Omit<MiniPadProps, 'glow' | 'lit'>
}

/** Where a stone is: 0 as it comes into its lane, 1 in its hole; nothing while it isn't seen. */
export function fallOf(ms: number, runMs: number): number | undefined {
  const fallen = 1 - (ms - runMs) / FALL_MS
  return fallen < 0 || runMs - ms > STAY_MS ? undefined : Math.min(1, fallen)
}

/** A child touches what it sees so much later. */
const REACTION_MS = 250

/** The stone to touch now, shown so early that the finger comes in time; −1 while there is none. */
export function nextTarget(
  targets: readonly TimedDegree[],
  hit: readonly boolean[],
  runMs: number,
  windowMs: number,
): number {
  return targets.findIndex(
    ({ ms }, index) => !hit[index] && ms - REACTION_MS <= runMs && runMs <= ms + windowMs,
  )
}

/** The stone whose note has begun last; −1 before the first. */
export function soundingTarget(targets: readonly TimedDegree[], runMs: number): number {
  return targets.filter(({ ms }) => ms <= runMs).length - 1
}

function lengthStyle({ len = 1 }: FallingTarget, targets: readonly FallingTarget[]): CSSProperties {
  const shortest = Math.min(...targets.map(({ len = 1 }) => len))
  return { '--tall': Math.min(MOST_TALL, len / shortest) } as CSSProperties
}

interface StoneProps {
  machine: Pick<FallingStonesProps, 'kind' | 'targets' | 'hit'>
  index: number
  isLit: boolean
  /** The one to catch now. */
  isNext?: boolean
  isMissed?: boolean
}

function Stone({ machine, index, isLit, isNext, isMissed }: StoneProps) {
  const { kind, targets, hit } = machine
  const { d } = targets[index]
  return (
    <i
      className={joinClasses(
        stoneClass(d),
        d === 8 && 'has-ust',
        hit[index] && 'is-hit is-correct',
        isMissed && 'is-miss is-retry',
        isNext && 'is-now is-selected',
        isLit && 'is-lit',
      )}
      style={lengthStyle(targets[index], targets)}
      data-testid={`yol-${kind}-stone-${index}`}
    >
      {hit[index] ? <IkonOnay /> : <DegreeNumber degree={d} />}
      {isMissed && (
        <span className="g-stone__mark">
          <IkonTekrar />
        </span>
      )}
    </i>
  )
}

/** Stones that fall into the holes of their lanes, moved in every frame without drawing anew. */
function Lanes(props: FallingStonesProps) {
  const { kind, run, targets, lanes, litIndex } = props
  const stones = useRef<(HTMLElement | null)[]>([])
  useFrames(run.isLive, () => {
    const runMs = run.runMs()
    targets.forEach(({ ms }, index) => {
      const stone = stones.current[index]
      if (!stone) return
      const fall = runMs === undefined ? undefined : fallOf(ms, runMs)
      stone.style.visibility = fall === undefined ? '' : 'visible'
      // Percentages of its own lane-high carrier, so that no size has to be measured.
      if (fall !== undefined)
        stone.style.transform = `translateY(${((fall - 1) * 100).toFixed(2)}%)`
    })
  })
  return (
    <div
      className="fall-lanes"
      style={{ '--lanes': lanes.length } as CSSProperties}
      aria-hidden="true"
      data-testid={`yol-${kind}-lanes`}
    >
      <i className="fall-line" />
      {lanes.map((lane) => (
        <div key={lane} className="fall-lane" data-lane={lane}>
          <svg className="fall-cloud" viewBox="-36 -44 74 50" aria-hidden="true">
            <Cloud />
          </svg>
          {targets.map((target, index) =>
            target.d !== lane ? null : (
              <span
                key={index}
                ref={(element) => {
                  stones.current[index] = element
                }}
                className={joinClasses('fall-carrier', litIndex === index && 'is-shown')}
              >
                <Stone machine={props} index={index} isLit={litIndex === index} />
              </span>
            ),
          )}
        </div>
      ))}
    </div>
  )
}

/** The same stones in a row: the next one stands up, and each lights up with its note. */
function StandingStones(props: FallingStonesProps & { next: number }) {
  const { kind, run, targets, hit, isJudged, litIndex, next } = props
  const [sounding, setSounding] = useState(-1)
  useFrames(run.isLive, () => setSounding(soundingTarget(targets, run.runMs() ?? -1)))
  const lit = run.isLive ? sounding : litIndex
  return (
    <div className="fall-row" data-testid={`yol-${kind}-seq`}>
      {targets.map((_, index) => (
        <Stone
          key={index}
          machine={props}
          index={index}
          isLit={index === lit}
          isNext={index === next}
          isMissed={isJudged && !hit[index]}
        />
      ))}
    </div>
  )
}

/** A tune to catch on its pads: stones fall into their holes, or stand in a row where nothing may move. */
export function FallingStones(props: FallingStonesProps) {
  const { run, targets, hit, windowMs, litIndex = -1, pads } = props
  const isStill = useMediaQuery(REDUCED_MOTION)
  const isLed = isStill && run.isLive
  const [awaited, setAwaited] = useState(-1)
  useFrames(isLed, () => {
    const runMs = run.runMs()
    setAwaited(runMs === undefined ? -1 : nextTarget(targets, hit, runMs, windowMs))
  })
  const next = isLed ? awaited : -1
  return (
    <div className="g-tray fall-machine">
      {isStill ? <StandingStones {...props} next={next} /> : <Lanes {...props} />}
      <MiniPad {...pads} again="each" lit={targets[litIndex]?.d} glow={targets[next]?.d} />
    </div>
  )
}

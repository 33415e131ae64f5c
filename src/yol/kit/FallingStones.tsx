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

const FALL_MS = 2200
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
function fallOf(ms: number, runMs: number): number | undefined {
  const fallen = 1 - (ms - runMs) / FALL_MS
  return fallen < 0 || runMs - ms > STAY_MS ? undefined : Math.min(1, fallen)
}

/**
 * A light goes out after this time, so that the child sees when the same pad is asked for again.
 */
const LIGHT_MS = 500

/** The stone that lights up now; −1 for none. */
const litTarget = (targets: readonly TimedDegree[], runMs: number) =>
  targets.findIndex(({ ms }, index) => {
    const next = targets[index + 1]?.ms ?? Number.POSITIVE_INFINITY
    return ms <= runMs && runMs < Math.min(ms + LIGHT_MS, next)
  })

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
    const runMs = run.shownMs()
    targets.forEach(({ ms }, index) => {
      const stone = stones.current[index]
      if (!stone) return
      const fall = runMs === undefined ? undefined : fallOf(ms, runMs)
      stone.style.visibility = fall === undefined ? '' : 'visible'
      // In percent of a carrier that is as high as the lane, so that no size has to be measured.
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

/** The same stones in a row, where each lights up when it is to be touched. */
function StandingStones({ kind, run, targets, hit, isJudged, litIndex }: FallingStonesProps) {
  return (
    <div className="fall-row" data-testid={`yol-${kind}-seq`}>
      {targets.map((_, index) => (
        <Stone
          key={index}
          machine={{ kind, targets, hit }}
          index={index}
          isLit={index === litIndex}
          isNext={run.isLive && index === litIndex && !hit[index]}
          isMissed={isJudged && !hit[index]}
        />
      ))}
    </div>
  )
}

/** A tune to catch on its pads: stones fall into their holes, or stand in a row where nothing may move. */
export function FallingStones(props: FallingStonesProps) {
  const { run, targets, hit, pads } = props
  const isStill = useMediaQuery(REDUCED_MOTION)
  const showsLights = isStill && run.isLive
  const [now, setNow] = useState(-1)
  useFrames(showsLights, () => setNow(litTarget(targets, run.shownMs() ?? -1)))
  const litIndex = showsLights ? now : (props.litIndex ?? -1)
  const lit = targets[litIndex]?.d
  return (
    <div className="g-tray fall-machine">
      {isStill ? <StandingStones {...props} litIndex={litIndex} /> : <Lanes {...props} />}
      <MiniPad
        {...pads}
        again="each"
        lit={showsLights ? undefined : lit}
        glow={showsLights && !hit[litIndex] ? lit : undefined}
      />
    </div>
  )
}

import { foldUpperHome } from '@tuvo/lessons'
import { joinClasses, stoneColorVar } from '@tuvo/ui'
import { BassClef, TrebleClef } from '@tuvo/ui/drawing/games'
import { type CSSProperties, type Ref, useState } from 'react'
import { ACTS_ON_PRESS, isOfPointer, keepSize } from '../../../platform'
import { type TrailPoint, usePointerTrail } from '../usePointerTrail'
import {
  COLUMN,
  columnCenter,
  KEY_LEFT,
  KEY_MARK,
  STAFF_LINES,
  STEP,
  type StaffGeometry,
  staffGeometry,
  stepAt,
} from './geometry'
import { StaffNote4f, type StaffNoteView, StaffSign } from './StaffNote4f'
import type { StaffMap } from './staffMap'
import './staff.css'

interface StaffViewProps {
  map: StaffMap
  /** One column each. */
  notes: StaffNoteView[]
  /** Shows the colour of each step's stone. */
  hints?: boolean
  /** The column that waits for a note. */
  active?: number
  /** Makes the staff a place to put notes. */
  onPick?: (step: number) => void
  disabled?: boolean
  /** Asks for the cursor bar, which its owner moves with `cursorPlace`. */
  cursorRef?: Ref<HTMLElement>
  label: string
  testId: string
}

const CLEF_X = 29
const CLEF_SCALE = 0.86
const clefs = { treble: { Clef: TrebleClef, line: 2 }, bass: { Clef: BassClef, line: 6 } }
const KEY_MARK_CENTER = 6

interface LayerProps {
  map: StaffMap
  geometry: StaffGeometry
}

function stepsOf({ lo, hi }: StaffMap): number[] {
  return Array.from({ length: hi - lo + 1 }, (_, index) => lo + index)
}

const stepsWithStone = (map: StaffMap) => stepsOf(map).filter(map.degreeAt)

/** The colour of each step's stone. */
function HintBands({ map, geometry: { left, width, y } }: LayerProps) {
  return stepsWithStone(map).map((step) => (
    <rect
      key={step}
      className="staff-band"
      x={left - 8}
      y={y(step) - STEP / 2}
      width={width - left + 8}
      height={STEP}
      fill={stoneColorVar(map.degreeAt(step))}
    />
  ))
}

/** The number of each step's stone, left and right in turn: the steps are low. */
function HintNumbers({ map, geometry: { width, y } }: LayerProps) {
  return stepsWithStone(map).map((step) => (
    <text key={step} className="staff-number" x={width - (step % 2 ? 19 : 8)} y={y(step) + 4.5}>
      {foldUpperHome(map.degreeAt(step) ?? 0)}
    </text>
  ))
}

function Lines({ map, geometry: { width, y } }: LayerProps) {
  const { Clef, line } = clefs[map.clef]
  return (
    <>
      <path
        className="staff-lines"
        d={STAFF_LINES.map((step) => `M0 ${y(step)}H${width}`).join('')}
      />
      <g transform={`translate(${CLEF_X} ${y(line)}) scale(${CLEF_SCALE})`}>
        <Clef />
      </g>
      {map.keySig.map(({ accidental, step }, index) => (
        <StaffSign
          key={step}
          sign={accidental}
          x={KEY_LEFT + KEY_MARK_CENTER + KEY_MARK * index}
          y={y(step)}
        />
      ))}
    </>
  )
}

const keepPlaceSize = keepSize('place')

/** A staff that shows a tune, one column a note, and lets a finger put notes on it. */
export function StaffView4f(props: StaffViewProps) {
  const { map, notes, hints = false, active, onPick, disabled = false, testId } = props
  const [held, setHeld] = useState<number>()
  const geometry = staffGeometry(map, notes.length)
  const { width, height, y } = geometry
  const isLive = onPick !== undefined && !disabled
  const activeX = active !== undefined && notes[active] ? columnCenter(map, active) : undefined

  const stepUnder = ({ y }: TrailPoint) => stepAt(map, geometry, y)
  const follow = (point: TrailPoint) => setHeld(stepUnder(point))
  const { ref, ...finger } = usePointerTrail<HTMLDivElement>(!isLive, {
    down: follow,
    move: follow,
    up(point) {
      setHeld(undefined)
      onPick?.(stepUnder(point))
    },
    cancel: () => setHeld(undefined),
  })
  const place = (step: number) => ({ '--step': `${(y(step) / height) * 100}%` }) as CSSProperties

  return (
    <div ref={keepPlaceSize} className="staff-place">
      <div
        ref={ref}
        className={joinClasses('g-sheet staff-view', onPick && 'is-picked')}
        style={{ '--staff-w': width, '--staff-h': height } as CSSProperties}
        role="group"
        aria-label={props.label}
        data-testid={testId}
        data-active={active}
        {...finger}
      >
        <svg viewBox={`0 0 ${width} ${height}`} aria-hidden="true">
          {hints && <HintBands map={map} geometry={geometry} />}
          {activeX !== undefined && (
            <rect
              className="staff-active"
              x={activeX - COLUMN / 2}
              width={COLUMN}
              height={height}
              rx={10}
            />
          )}
          <Lines map={map} geometry={geometry} />
          {hints && <HintNumbers map={map} geometry={geometry} />}
          {notes.map((note, index) => {
            const x = columnCenter(map, index)
            return (
              <g
                key={index}
                data-testid={`${testId}-note-${index}`}
                data-step={note.step ?? undefined}
                data-state={note.state}
                data-long={note.long}
              >
                {note.step !== null && (
                  <StaffNote4f note={{ ...note, step: note.step }} x={x} y={y} />
                )}
              </g>
            )
          })}
          {held !== undefined && activeX !== undefined && (
            <g className="staff-preview" data-testid={`${testId}-preview`} data-step={held}>
              <StaffNote4f note={{ step: held, long: false, state: 'now' }} x={activeX} y={y} />
            </g>
          )}
        </svg>
        {props.cursorRef && (
          <div className="staff-cursor">
            <i ref={props.cursorRef} data-testid={`${testId}-cursor`} />
          </div>
        )}
        {onPick &&
          stepsOf(map).map((step, index) => (
            <button
              key={step}
              type="button"
              className="staff-row"
              style={place(step)}
              aria-label={`${props.label} ${index + 1}`}
              aria-disabled={disabled}
              data-testid={`${testId}-row-${index + 1}`}
              {...{ [ACTS_ON_PRESS]: '' }}
              onClick={({ nativeEvent }) => {
                if (isLive && !isOfPointer(nativeEvent)) onPick(step)
              }}
            />
          ))}
      </div>
    </div>
  )
}

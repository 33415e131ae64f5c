import type { StaffKey } from '@tuvo/notation'
import { Stroke } from '@tuvo/ui/drawing/games'
import { ledgerSteps, SPACE } from './geometry'

export type StaffNoteState = 'idle' | 'now' | 'ok' | 'no'

/** One column of the staff. */
export interface StaffNoteView {
  /** Nothing: the place waits for its note. */
  step: number | null
  /** A long note has a hollow head. */
  long: boolean
  state: StaffNoteState
  accidental?: StaffKey['accidental']
}

const STEM = 2.8 * SPACE
const STEM_X = 11.3
const MIDDLE_LINE = 4
const LEDGER = 44
const ACCIDENTAL_X = -30

/** Strokes about the head's centre, so that no font has to know them. */
const signs: Record<string, string> = {
  '#': 'M-3 -13V14M3.5 -14V13M-7 -3L7.5 -6.500M-7 6.500L7.5 3',
  b: 'M-5 -18V9.500C2 5.5 6 1.5 5.5 -2.500C5 -6 -1 -6 -5 -1',
  n: 'M-4.5 -16V6L4.5 3.500M4.5 16V-6L-4.5 -3.5',
  '##': 'M-6 -6L6 6M6 -6L-6 6',
  bb: 'M-10 -18V9.500C-4 5.5 -1 1.5 -1.5 -2.500C-2 -6 -7 -6 -10 -1M2 -18V9.500C8 5.5 11 1.5 10.5 -2.500C10 -6 5 -6 2 -1',
}

export function StaffSign({ sign, x, y }: { sign: string; x: number; y: number }) {
  const strokes = signs[sign]
  if (!strokes) return null
  return (
    <g transform={`translate(${x} ${y})`} data-sign={sign}>
      <Stroke d={strokes} width={3} color="currentColor" />
    </g>
  )
}

interface StaffNoteProps {
  note: StaffNoteView & { step: number }
  x: number
  y(step: number): number
}

export function StaffNote4f({ note, x, y }: StaffNoteProps) {
  const { step, long, state, accidental } = note
  const isStemUp = step < MIDDLE_LINE
  const stemX = isStemUp ? STEM_X : -STEM_X
  return (
    <g
      className={`staff-note is-${state}${long ? ' is-long' : ''}`}
      transform={`translate(${x} ${y(step)})`}
    >
      {ledgerSteps(step).map((line) => (
        <path key={line} d={`M${-LEDGER / 2} ${y(line) - y(step)}h${LEDGER}`} />
      ))}
      <path className="staff-stem" d={`M${stemX} 0v${isStemUp ? -STEM : STEM}`} />
      <ellipse className="staff-note-head" rx={12.5} ry={9} transform="rotate(-20)" />
      {state !== 'idle' && (
        <ellipse className="staff-ring" rx={18.5} ry={15} transform="rotate(-20)" />
      )}
      {accidental && <StaffSign sign={accidental} x={ACCIDENTAL_X} y={0} />}
    </g>
  )
}

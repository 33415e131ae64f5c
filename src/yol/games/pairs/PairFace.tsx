import { type DegreeNote, foldUpperHome, type PairForm } from '@tuvo/lessons'
import { stoneClass } from '@tuvo/ui'
import { Cut } from '@tuvo/ui/drawing/cut'
import { boxPath, Sign } from '@tuvo/ui/drawing/games'
import type { CSSProperties } from 'react'
import { GameStone } from '../../kit'

// All faces of one form are drawn in one scale: --unit tells how many pixels a drawing unit is wide.

const STONE_SQUARE = 20
const LEAST_STONE = 26
const GAP = 6
const BLOCK = { long: 42, short: 20, high: 24 }
const HEAD_STEP = 26

const isLong = ({ len }: DegreeNote) => len >= 2
const blockWidth = (note: DegreeNote) => (isLong(note) ? BLOCK.long : BLOCK.short)

/** From the highest stem to the lowest note, and the part of it that must clear a card's rim. */
const STAFF = { top: 7, height: 57, least: 50 }
const STONE_HEIGHT = 36

/** How wide an idea is in this form, in drawing units. */
function faceWidth(form: PairForm, notes: readonly DegreeNote[]): number {
  const sum = (widthOf: (note: DegreeNote) => number) =>
    notes.reduce((width, note) => width + widthOf(note) + GAP, -GAP)
  if (form === 'sound') return 60
  if (form === 'stones') return sum(({ len }) => Math.max(LEAST_STONE, len * STONE_SQUARE))
  if (form === 'staff') return notes.length * HEAD_STEP + 24
  if (form === 'blocks') return sum(blockWidth) + 8
  return sum(() => LEAST_STONE)
}

/** The room that the longest idea needs in this form. */
export function faceRoom(form: PairForm, ideas: readonly (readonly DegreeNote[])[]) {
  return {
    '--widest': Math.max(...ideas.map((notes) => faceWidth(form, notes))),
    '--tallest': form === 'staff' ? STAFF.least : STONE_HEIGHT,
  }
}

interface FaceProps {
  notes: readonly DegreeNote[]
}

/** A staff of five lines, its heads hollow where a note is long. */
function MiniStaff({ notes }: FaceProps) {
  const width = faceWidth('staff', notes)
  return (
    <svg
      className="pair-staff"
      viewBox={`0 ${STAFF.top} ${width} ${STAFF.height}`}
      role="img"
      aria-label={notes.map(({ d }) => foldUpperHome(d)).join(' ')}
      style={{ '--face-width': width, '--face-height': STAFF.height } as CSSProperties}
    >
      <path d={[18, 26, 34, 42, 50].map((y) => `M2 ${y}H${width - 2}`).join('')} />
      {notes.map((note, index) => {
        const x = 22 + HEAD_STEP * index
        const y = 50 - (note.d - 3) * 4
        return (
          <g key={index} transform={`translate(${x} ${y})`}>
            {note.d === 1 && <path d="M-10 0H10" />}
            <path className="stem" d="M5.4 -1V-22" />
            <ellipse
              className={isLong(note) ? 'open' : 'solid'}
              rx={6}
              ry={4.4}
              transform="rotate(-18)"
            />
          </g>
        )
      })}
    </svg>
  )
}

/** Long and short sounds as wooden blocks. */
function RhythmBlocks({ notes }: FaceProps) {
  const width = faceWidth('blocks', notes)
  const starts = notes.map((_, index) =>
    notes.slice(0, index).reduce((x, note) => x + blockWidth(note) + GAP, 4),
  )
  return (
    <svg
      viewBox={`0 0 ${width} 40`}
      aria-hidden="true"
      style={{ '--face-width': width, '--face-height': 40 } as CSSProperties}
    >
      {notes.map((note, index) => (
        <Cut
          key={index}
          d={boxPath(starts[index], 5, blockWidth(note), BLOCK.high, 4)}
          paint="var(--g-sheet-ink)"
          height={5}
          rim={4}
        />
      ))}
    </svg>
  )
}

/** One musical idea in one of its forms: to hear, to read, or to see its colours. */
export function PairFace({ form, notes }: FaceProps & { form: PairForm }) {
  switch (form) {
    case 'sound':
      return <Sign name="wave" />
    case 'staff':
      return <MiniStaff notes={notes} />
    case 'blocks':
      return <RhythmBlocks notes={notes} />
    case 'numbers':
      return <span className="pair-digits">{notes.map(({ d }) => foldUpperHome(d)).join(' ')}</span>
    case 'stones':
      return (
        <span className="pair-stones" aria-hidden="true">
          {notes.map(({ d, len }, index) => (
            <GameStone key={index} degree={d} len={len} />
          ))}
        </span>
      )
    case 'colors':
      return (
        <span className="pair-stones" aria-hidden="true">
          {notes.map(({ d }, index) => (
            <i key={index} className={stoneClass(d, { plaka: false, ek: 'g-stone--plain' })} />
          ))}
        </span>
      )
  }
}

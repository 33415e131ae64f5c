import { type Piece, type PieceNote, soundsAt } from '@tuvo/kiremo'
import type { PitchRow } from '@tuvo/theory'
import { stoneClass } from '@tuvo/ui'
import { memo } from 'react'
import { useTranslation } from 'react-i18next'
import { useShallow } from 'zustand/react/shallow'
import { useEditorStore } from '../../../store/editor'
import { GridNote, type SpanStyle } from './GridNote'

/** Marks and missed notes of an answer; the grid that shows them is read-only. */
export interface GridReview {
  marks: readonly { p: number; step: number; correct: boolean }[]
  ghosts: readonly { p: number; step: number; len: number }[]
}

interface GridRowProps {
  row: PitchRow
  name: string
  /** The distance to the row below in commas, if rows are unevenly far apart. */
  komas: number | null
  /** The step on this row that has the keyboard's focus, and the id it is known by. */
  focusedStep: number | null
  focusId: string
  review?: GridReview
}

function notesOnRow({ sections, current, time }: Piece, p: number): PieceNote[] {
  const melody = sections[current]?.melody ?? []
  return melody.filter((note) => note.p === p && note.step < time.cycleSteps)
}

function numberOf({ degree, octave }: PitchRow): string {
  return degree ? `${degree}${octave > 0 ? '·' : ''}` : ''
}

function RowName({ row, name, komas }: Pick<GridRowProps, 'row' | 'name' | 'komas'>) {
  const { t } = useTranslation()
  const chip = stoneClass(row.degree, { plaka: false, ek: 'g-stone--tile g-stone--plain' })
  return (
    <span className="board-name" role="rowheader">
      <b className={chip}>{numberOf(row) || '?'}</b>
      <span>{name}</span>
      {komas !== null && <small title={t('editor.grid.komaTitle')}>{komas}</small>}
    </span>
  )
}

/** One pitch with its stones. Only the row that a stone changes is drawn again. */
export const GridRow = memo(function GridRow(props: GridRowProps) {
  const { row, name, komas, focusedStep, focusId, review } = props
  const { degree, p } = row
  const { t } = useTranslation()
  const notes = useEditorStore(useShallow(({ piece }) => notesOnRow(piece, p)))
  const cycleSteps = useEditorStore(({ piece }) => piece.time.cycleSteps)
  const showNumbers = useEditorStore((state) => state.showNumbers)

  const stones = notes.map((note) => {
    const len = Math.min(note.len, cycleSteps - note.step)
    const values = { name: name || (degree ?? ''), degree: degree ?? '', step: note.step + 1, len }
    return { note, len, label: t('editor.grid.tileAria', values) }
  })
  const marks = review?.marks.filter((mark) => mark.p === p)
  const ghosts = review?.ghosts.filter((ghost) => ghost.p === p)

  return (
    <div className="board-row" role="row">
      <RowName row={row} name={name} komas={komas} />
      <div className="board-cells" role="presentation">
        {stones.map(({ note, len, label }) => (
          <GridNote
            key={note.step}
            note={note}
            len={len}
            degree={degree}
            label={label}
            text={showNumbers ? numberOf(row) : ''}
            isCorrect={marks?.find((mark) => mark.step === note.step)?.correct}
          />
        ))}
        {ghosts?.map(({ step, len }) => (
          <span
            key={`ghost-${step}`}
            className="board-ghost"
            style={{ '--step': step, '--len': len } as SpanStyle}
            role="gridcell"
            aria-label={t('games.dictation.ghostLabel')}
          />
        ))}
        {focusedStep !== null && (
          <span
            id={focusId}
            className="board-focus"
            style={{ '--step': focusedStep, '--len': 1 } as SpanStyle}
            role="gridcell"
            aria-selected="true"
            aria-label={
              stones.find(({ note }) => soundsAt(note, focusedStep))?.label ??
              `${name} ${focusedStep + 1}`
            }
          />
        )}
      </div>
    </div>
  )
})

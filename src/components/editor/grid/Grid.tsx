import { groupStarts, levelRows, type PieceTime, type PitchRow } from '@tuvo/theory'
import { joinClasses } from '@tuvo/ui'
import { type CSSProperties, useMemo, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { useEditorStore } from '../../../store/editor'
import { useNoteNamer } from '../../../store/noteNamer'
import { type GridReview, GridRow } from './GridRow'
import { Playhead } from './Playhead'
import { useGridKeys } from './useGridKeys'
import { useGridPointer } from './useGridPointer'
import { useStonesInSight } from './useStonesInSight'
import './grid.css'

interface GridProps {
  /** Sounds a note that the child has just placed. */
  onPreviewPitch?: (p: number) => void
  /** Makes the grid read-only, also when it holds nothing. */
  review?: GridReview
  /** The steps that the question asks for. On a phone a touch right beside them counts for them. */
  wantedSteps?: readonly number[]
}

/** The lines of the steps: one element each, whatever the number of rows. */
function Steps({ time }: { time: PieceTime }) {
  const starts = groupStarts(time)
  return Array.from({ length: time.cycleSteps }, (_, step) => {
    const group = starts.filter((start) => start <= step).length - 1
    return (
      <i
        key={step}
        className={joinClasses(group % 2 === 1 && 'is-tinted', starts.includes(step) && 'is-beat')}
      />
    )
  })
}

function komasBelow(rows: readonly PitchRow[], index: number): number | null {
  const below = rows[index + 1]
  return below ? rows[index].p - below.p : null
}

/**
 * The board on which melodies are written: a row for each pitch of the level, a column for each
 * step, a stone for each note. It shows and edits the piece in the editor store.
 */
export function Grid({ onPreviewPitch, review, wantedSteps }: GridProps) {
  const { t } = useTranslation()
  const level = useEditorStore(({ piece }) => piece.level)
  const scaleId = useEditorStore(({ piece }) => piece.scaleId)
  const tonic = useEditorStore(({ piece }) => piece.tonic)
  const time = useEditorStore(({ piece }) => piece.time)
  const isUneven = useEditorStore(({ piece }) => piece.pitchSystem === 'edo53')
  const showPatterns = useEditorStore((state) => state.showPatterns)
  // Only the child's own piece can be covered: a borrowed one has to be worked on.
  const isCovered = useEditorStore((state) => state.coverNotes && !state.dictationSnapshot)

  const rows = useMemo(() => levelRows(level, scaleId, tonic).reverse(), [level, scaleId, tonic])
  const noteName = useNoteNamer()
  const steps = time.cycleSteps
  const cells = useRef<HTMLDivElement>(null)
  const pointer = useGridPointer(cells, rows, steps, onPreviewPitch, wantedSteps)
  useStonesInSight(cells, rows)
  const { focus, focusId, onKeyDown } = useGridKeys(rows, steps, onPreviewPitch)
  const isLocked = review !== undefined || isCovered

  return (
    <div
      className={joinClasses('board', 'g-quiet', showPatterns && 'pat')}
      style={{ '--steps': steps, '--rows': rows.length } as CSSProperties}
    >
      <div className="board-scroll">
        <div
          className={joinClasses('board-sheet', isCovered && 'is-covered', isLocked && 'is-locked')}
          role="grid"
          tabIndex={0}
          aria-label={t('editor.grid.label')}
          aria-readonly={isLocked}
          aria-activedescendant={isLocked || !focus ? undefined : focusId}
          {...(isLocked ? {} : { ...pointer, onKeyDown })}
        >
          <div ref={cells} className="board-steps" aria-hidden="true">
            <Steps time={time} />
            <Playhead />
          </div>
          {rows.map((row, index) => (
            <GridRow
              key={row.p}
              row={row}
              name={noteName(row.p, scaleId, tonic) ?? ''}
              komas={isUneven ? komasBelow(rows, index) : null}
              focusedStep={!isLocked && focus?.p === row.p ? focus.step : null}
              focusId={focusId}
              review={review}
            />
          ))}
        </div>
      </div>
    </div>
  )
}

import { type KiremoFile, type Piece, pieceFromFileText } from '@tuvo/kiremo'
import { staffAvailability } from '@tuvo/notation'
import { Button, ChoiceGroup } from '@tuvo/ui'
import { useMemo, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useGameAudio } from '../../audio'
import { Grid, type GridReview, useBorrowedEditor } from '../editor'
import { IkonDur, IkonOynat } from '../ikon'
import { StaffSlot } from '../staff'
import './piece-viewer.css'

interface PieceViewerProps {
  file: KiremoFile
  title?: string
  /** Offers the staff beside the grid. */
  staffToggle?: boolean
  /** Play was pressed. */
  onPlay?: () => void
  /** The piece has ended; where no sound came, unheard. */
  onEnd?: (heard: boolean) => void
  showBadge?: boolean
  /** Playing is what to do first on this screen. */
  isPrimary?: boolean
}

type View = 'grid' | 'staff'

const readOnly: GridReview = { marks: [], ghosts: [] }

function readPiece(file: KiremoFile): Piece | null {
  const read = pieceFromFileText(JSON.stringify(file), 'viewer-piece')
  return read.ok ? read.piece : null
}

interface ViewChoiceProps {
  view: View
  hasStaff: boolean
  onChoose: (view: View) => void
}

function ViewChoice({ view, hasStaff, onChoose }: ViewChoiceProps) {
  const { t } = useTranslation()
  return (
    <>
      <ChoiceGroup
        label={t('editor.view.label')}
        choices={[
          { value: 'grid', label: t('editor.view.grid') },
          { value: 'staff', label: t('editor.view.staff'), disabled: !hasStaff },
        ]}
        value={view}
        onChoose={onChoose}
        layout="close"
      />
      {!hasStaff && <p className="viewer-note">{t('live.viewer.staffOff')}</p>}
    </>
  )
}

/** Shows and plays a piece that nobody may change. The child's own open piece waits meanwhile. */
export function PieceViewer({
  file,
  title,
  staffToggle = false,
  onPlay,
  onEnd,
  showBadge = true,
  isPrimary = true,
}: PieceViewerProps) {
  const { t } = useTranslation()
  const audio = useGameAudio()
  const piece = useMemo(() => readPiece(file), [file])
  const isShown = useBorrowedEditor(piece)
  const [chosenView, setChosenView] = useState<View>('grid')

  if (!piece)
    return (
      <p className="rv-notice" role="alert">
        {t('live.viewer.invalid')}
      </p>
    )

  const hasStaff = staffAvailability(piece.level, piece.pitchSystem).available
  const view = staffToggle && hasStaff ? chosenView : 'grid'
  const play = () => {
    audio.playPieceOnce(piece, onEnd)
    onPlay?.()
  }
  return (
    <section className="viewer" aria-label={title ?? t('live.viewer.label')}>
      <div className="viewer-head">
        {title && <strong>{title}</strong>}
        {showBadge && <span className="viewer-badge">{t('live.viewer.readOnly')}</span>}
        <Button isPrimary={isPrimary} className="viewer-play" onClick={play}>
          <IkonOynat />
          {t('live.viewer.play')}
        </Button>
        <Button onClick={audio.stop}>
          <IkonDur />
          {t('live.viewer.stop')}
        </Button>
      </div>
      {staffToggle && <ViewChoice view={view} hasStaff={hasStaff} onChoose={setChosenView} />}
      {isShown && (view === 'staff' ? <StaffSlot /> : <Grid review={readOnly} />)}
    </section>
  )
}

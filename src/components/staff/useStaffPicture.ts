import {
  layoutStaff,
  NARROW_STAFF_GUTTER,
  NARROW_STAFF_INSET,
  NARROW_STAFF_MIN_COLUMN,
  type StaffMode,
  type StaffModel,
} from '@tuvo/notation'
import type { RenderedStaff } from '@tuvo/notation/engrave'
import { type RefObject, useEffect, useMemo, useRef } from 'react'
import { useScreenSize } from '../../platform'
import { useEditorStore } from '../../store/editor'
import type { Engraving } from './useEngraving'
import { useIsPrinting } from './useIsPrinting'
import { useWidth } from './useWidth'

/** On paper the picture is drawn for a page, whatever the screen, and then fitted to it. */
const PAGE_WIDTH = 960

/** Below this width the columns of a tablet's staff would have to be scrolled. */
const NARROW_FRAME = 400

type Playback = ReturnType<typeof useEditorStore.getState>

/** The measure that sounds in the engraved staff. */
function playingMeasure(model: StaffModel, playback: Playback): number {
  if (playback.playMode === 'sequence') return playback.currentPlayOrderIndex
  const { currentPlaySection } = playback
  const index = model.measures.findIndex(({ section }) => section === currentPlaySection)
  return Math.max(0, index)
}

/** Shows where the piece sounds: a band over the aligned staff's column, else a marked note. */
function showPlayback(
  picture: RenderedStaff,
  playhead: HTMLElement,
  model: StaffModel,
  playback: Playback,
): void {
  const { geometry, highlight } = picture
  const { isPlaying, currentPlayStep } = playback
  playhead.hidden = !isPlaying || !geometry
  if (geometry) playhead.style.transform = `translateX(${geometry.columnLeft(currentPlayStep)}px)`
  else highlight(playingMeasure(model, playback), isPlaying ? currentPlayStep : null)
}

/** Keeps the open piece drawn in the host, which lies in the frame under the playhead. */
export function useStaffPicture(
  mode: StaffMode,
  engraving: Engraving | null,
  frame: RefObject<HTMLElement | null>,
  host: RefObject<HTMLElement | null>,
  playhead: RefObject<HTMLElement | null>,
) {
  const piece = useEditorStore((state) => state.piece)
  const showDegrees = useEditorStore((state) => state.showNumbers)
  const isPrinting = useIsPrinting()
  const isPhone = useScreenSize('phone')
  const frameWidth = useWidth(frame)
  const isNarrow = (isPhone || frameWidth < NARROW_FRAME) && !isPrinting
  const width = isPrinting ? PAGE_WIDTH : frameWidth
  const picture = useRef<RenderedStaff | null>(null)
  const { cycleSteps } = piece.time
  const model = useMemo(
    () => layoutStaff(piece, mode === 'aligned' ? { section: piece.current } : {}),
    [piece, mode],
  )

  useEffect(() => {
    if (!engraving || !host.current || !playhead.current || width === 0) return
    const band = playhead.current
    const startedAt = performance.now()
    const drawn = engraving.renderStaff(host.current, model, {
      mode,
      width: isNarrow ? width - NARROW_STAFF_INSET : width,
      showDegrees,
      cycleSteps,
      gutter: isNarrow ? NARROW_STAFF_GUTTER : undefined,
      minColumn: isNarrow ? NARROW_STAFF_MIN_COLUMN : undefined,
    })
    host.current.dataset.renderMs = (performance.now() - startedAt).toFixed(1)
    host.current.dataset.renderMode = mode
    picture.current = drawn

    if (drawn.geometry) band.style.width = `${drawn.geometry.columnWidth}px`
    showPlayback(drawn, band, model, useEditorStore.getState())
    // The playhead moves without drawing anything again.
    return useEditorStore.subscribe((state) => showPlayback(drawn, band, model, state))
  }, [engraving, host, playhead, model, mode, width, showDegrees, cycleSteps, isNarrow])

  return { model, picture }
}

import { soundsAt } from '@tuvo/kiremo'
import { PAD_KEYS, type PadLayout } from '@tuvo/theory'
import { joinClasses } from '@tuvo/ui'
import { type ComponentProps, type CSSProperties, useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import { useEditorStore } from '../../../store/editor'
import type { EditorState } from '../../../store/editorState'
import { useNoteNamer } from '../../../store/noteNamer'
import { StonePad } from '../../stone/StonePad'
import { keyedPitches, type PadPlace, padRows } from './padRows'
import { useHeldPads } from './useHeldPads'

export interface PadSurfaceProps {
  layout: PadLayout
  onPadDown: (p: number) => void
  onPadUp: (p: number) => void
}

/** Whether the playing section sounds a pitch now. */
function soundsIn({ isPlaying, piece, ...playback }: EditorState, p: number): boolean {
  if (!isPlaying) return false
  const melody = piece.sections[playback.currentPlaySection]?.melody ?? []
  return melody.some((note) => note.p === p && soundsAt(note, playback.currentPlayStep))
}

interface PadButtonProps extends ComponentProps<'button'> {
  place: PadPlace
  name: string
  /** The key that plays it, if one does. */
  letter?: string
  isHeld: boolean
}

function PadButton({ place, name, letter, isHeld, ...handlers }: PadButtonProps) {
  const { t } = useTranslation()
  const isSounding = useEditorStore((state) => soundsIn(state, place.p))
  return (
    <StonePad
      degree={place.degree}
      octave={place.octave}
      isPressed={isHeld}
      isLit={isSounding}
      aria-label={t('editor.pad.padAria', { degree: place.degree ?? '', name })}
      {...handlers}
    >
      <small>{name}</small>
      {letter && <kbd>{letter}</kbd>}
    </StonePad>
  )
}

const MAX_COLUMNS = 12

/** How many pads stand beside each other, with much and with little room; a square stays a square. */
function padColumns([row, ...others]: PadPlace[][]) {
  const count = Math.min(row.length, MAX_COLUMNS)
  const isShort = count <= 5 || others.length > 0
  return { '--pads': count, '--pads-narrow': isShort ? count : Math.ceil(count / 2) }
}

/** Stones to play on, in one row or in a square. */
export function PadSurface({ layout, ...reports }: PadSurfaceProps) {
  const level = useEditorStore(({ piece }) => piece.level)
  const scaleId = useEditorStore(({ piece }) => piece.scaleId)
  const tonic = useEditorStore(({ piece }) => piece.tonic)
  const showPatterns = useEditorStore((state) => state.showPatterns)
  const noteName = useNoteNamer()
  const rows = useMemo(
    () => padRows(layout, { level, scaleId, tonic }),
    [layout, level, scaleId, tonic],
  )
  const keyed = keyedPitches(rows)
  const { held, padProps } = useHeldPads(keyed, reports)

  return (
    <div
      className={joinClasses(
        'g-tray',
        'pad-tray',
        'g-quiet',
        rows.length > 4 && 'is-dense',
        rows.some((row) => row.some(({ octave }) => octave > 1)) && 'has-dots',
        rows[0].length > MAX_COLUMNS && 'is-long',
        showPatterns && 'pat',
      )}
      style={padColumns(rows) as CSSProperties}
    >
      {rows.map((row, index) => (
        <div key={index} className="pad-row">
          {row.map((place) => (
            <PadButton
              key={place.p}
              place={place}
              name={noteName(place.p, scaleId, tonic) ?? ''}
              letter={PAD_KEYS[keyed.indexOf(place.p)]?.toUpperCase()}
              isHeld={held.includes(place.p)}
              {...padProps(place.p)}
            />
          ))}
        </div>
      ))}
    </div>
  )
}

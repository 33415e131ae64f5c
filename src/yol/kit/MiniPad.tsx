import type { PitchRow } from '@tuvo/theory'
import { joinClasses, stoneClass } from '@tuvo/ui'
import { type CSSProperties, useEffect, useEffectEvent, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { OctaveUpMark } from '../../components/stone/OctaveUpMark'
import { isEditableField, usePress } from '../../platform'
import './mini-pad.css'

/** What games call a row: its degree, or 8 for the upper home. */
export function padValue({ degree, octave }: PitchRow): number {
  return octave > 0 ? 8 : (degree ?? 0)
}

interface MiniPadProps {
  rows: PitchRow[]
  /** The pad to play next. */
  glow?: number
  strong?: boolean
  /** The pad that sounds now. */
  lit?: number
  onTap: (value: number) => void
}

interface PadProps extends Pick<MiniPadProps, 'onTap'> {
  row: PitchRow
  isLit: boolean
  glow: 'none' | 'soft' | 'strong'
}

function Pad({ row, isLit, glow, onTap }: PadProps) {
  const { t } = useTranslation()
  const [isDown, setIsDown] = useState(false)
  const value = padValue(row)
  const { onPointerDown, ...press } = usePress(() => onTap(value))
  const release = () => setIsDown(false)
  const isUpper = value === 8
  return (
    <button
      type="button"
      className={joinClasses(
        stoneClass(value, { ek: 'g-pad' }),
        isUpper && 'has-ust',
        isDown ? 'is-pressed' : isLit && 'is-lit',
        glow !== 'none' && 'is-glow',
        glow === 'strong' && 'is-strong',
      )}
      aria-label={t('editor.pad.padAria', { degree: row.degree ?? '', name: '' })}
      data-testid={`yol-pad-${value}`}
      {...press}
      onPointerDown={(event) => {
        event.preventDefault()
        setIsDown(true)
        onPointerDown(event)
      }}
      onPointerUp={release}
      onPointerCancel={release}
      onPointerLeave={release}
    >
      {row.degree}
      {isUpper && <OctaveUpMark />}
    </button>
  )
}

/** The keys 1 to 8 play the pads by their place in the row. */
function usePadKeys({ rows, onTap }: MiniPadProps): void {
  const playKey = useEffectEvent((event: KeyboardEvent) => {
    if (event.repeat || event.ctrlKey || event.metaKey || event.altKey) return
    if (isEditableField(event.target as Element | null)) return
    const row = /^[1-8]$/.test(event.key) && rows[Number(event.key) - 1]
    if (row) onTap(padValue(row))
  })
  useEffect(() => {
    const listen = (event: KeyboardEvent) => playKey(event)
    window.addEventListener('keydown', listen)
    return () => window.removeEventListener('keydown', listen)
  }, [])
}

/** More pads than this stand in two rows on a phone, or fingers would hit two at once. */
const MAX_NARROW = 5

function padColumns(count: number) {
  return { '--pads': count, '--pads-narrow': count > MAX_NARROW ? Math.ceil(count / 2) : count }
}

/** A row of pads, one for each stone of the level. */
export function MiniPad(props: MiniPadProps) {
  const { t } = useTranslation()
  const { rows, glow, strong = false, lit, onTap } = props
  usePadKeys(props)
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset can't be laid out everywhere
    <div
      className={joinClasses('g-tray g-quiet mini-pad', rows.length > MAX_NARROW && 'is-long')}
      role="group"
      aria-label={t('editor.pad.title')}
      data-testid="yol-minipad"
      style={padColumns(rows.length) as CSSProperties}
    >
      {rows.map((row) => {
        const value = padValue(row)
        return (
          <Pad
            key={row.p}
            row={row}
            isLit={value === lit}
            glow={value !== glow ? 'none' : strong ? 'strong' : 'soft'}
            onTap={onTap}
          />
        )
      })}
    </div>
  )
}

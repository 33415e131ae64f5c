import type { PitchRow } from '@tuvo/theory'
import { joinClasses } from '@tuvo/ui'
import { type CSSProperties, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { StonePad, type StonePadProps } from '../../components/stone/StonePad'
import { usePress } from '../../platform'
import { isUnmeant, type TouchMeaning } from './doubleTap'
import { rowForDegree } from './stones'
import { usePlayKeys } from './usePlayKeys'
import './mini-pad.css'

/** What games call a row: its degree, or 8 for the upper home. */
export function padValue({ degree, octave }: PitchRow): number {
  return octave > 0 ? 8 : (degree ?? 0)
}

export interface MiniPadProps {
  rows: PitchRow[]
  /** The pad to play next. */
  glow?: number
  strong?: boolean
  /** The pad that sounds now. */
  lit?: number
  onTap: (value: number) => void
  disabled?: boolean
  /** The only pads that the game takes; the others look so, and may tell why. */
  taken?: readonly number[]
  /** What screen readers call the row and its pads, where the game has its own words. */
  name?: string
  labelOf?: (value: number) => string
  testIdOf?: (value: number) => string
  /** Off where two rows of pads stand on one screen. */
  hasKeys?: boolean
  /** What a second touch right after the first means: pads write, where the game says nothing. */
  again?: TouchMeaning
}

interface PadProps extends Pick<StonePadProps, 'isLit' | 'glow'> {
  value: number
  label: string
  testId: string
  disabled?: boolean
  isRefused: boolean
  again?: TouchMeaning
  onTap: (value: number) => void
}

function Pad(props: PadProps) {
  const { value, isLit, glow, label, testId, disabled, isRefused, again = 'more', onTap } = props
  const [isDown, setIsDown] = useState(false)
  const press = usePress(
    (touch) => {
      touch?.preventDefault()
      if (!isUnmeant(touch, again) && !disabled) onTap(value)
    },
    (isHeld) => setIsDown(isHeld && !disabled),
  )
  const isUpper = value === 8
  return (
    <StonePad
      degree={isUpper ? 1 : value}
      octave={isUpper ? 1 : 0}
      isPressed={isDown}
      isLit={isLit}
      glow={glow}
      className={disabled || isRefused ? 'is-dimmed' : undefined}
      aria-label={label}
      aria-disabled={disabled || isRefused}
      data-testid={testId}
      {...press}
    />
  )
}

/** The keys 1 to 8 play the pads by their place in the row. */
function useNumberKeys({ rows, onTap, disabled, hasKeys = true }: MiniPadProps): void {
  usePlayKeys((key) => {
    const row = /^[1-8]$/.test(key) && rows[Number(key) - 1]
    if (!row || disabled || !hasKeys) return false
    onTap(padValue(row))
    return true
  })
}

/** More pads than this stand in two rows on a phone, or fingers would hit two at once. */
const MAX_NARROW = 5

function padColumns(count: number) {
  return { '--pads': count, '--pads-narrow': count > MAX_NARROW ? Math.ceil(count / 2) : count }
}

/** A row of pads, one for each stone of the level or of the game. */
export function MiniPad(props: MiniPadProps) {
  const { t } = useTranslation()
  const { rows, glow, strong = false, lit, onTap, disabled, taken, name } = props
  const labelOf =
    props.labelOf ??
    ((value: number) => {
      const [degree, name] = value === 8 ? [1, t('tas.ust')] : [value, '']
      return t('editor.pad.padAria', { degree, name }).replace(/, $/, '')
    })
  const testIdOf = props.testIdOf ?? ((value: number) => `yol-pad-${value}`)
  useNumberKeys(props)
  return (
    <div
      className={joinClasses('g-tray g-quiet mini-pad', rows.length > MAX_NARROW && 'is-long')}
      role="group"
      aria-label={name ?? t('editor.pad.title')}
      data-testid="yol-minipad"
      style={padColumns(rows.length) as CSSProperties}
    >
      {rows.map((row) => {
        const value = padValue(row)
        return (
          <Pad
            again={props.again}
            key={row.p}
            value={value}
            isLit={value === lit}
            glow={value === glow ? (strong ? 'strong' : 'soft') : undefined}
            label={labelOf(value)}
            testId={testIdOf(value)}
            disabled={disabled}
            isRefused={taken !== undefined && !taken.includes(value)}
            onTap={onTap}
          />
        )
      })}
    </div>
  )
}

/** The rows of some degrees, for a pad that offers only them; those the level lacks are left out. */
export function rowsOfDegrees(rows: PitchRow[], degrees: readonly number[]): PitchRow[] {
  return degrees.flatMap((degree) => rowForDegree(rows, degree) ?? [])
}

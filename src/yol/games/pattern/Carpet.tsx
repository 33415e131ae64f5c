import { joinClasses, stoneColorVar } from '@tuvo/ui'
import type { CSSProperties, ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { type GameStoneState, ToyButton } from '../../kit'

const MOTIF = 'M-4 -16H4V-11H9V-6H14V6H9V11H4V16H-4V11H-9V6H-14V-6H-9V-11H-4Z'
const HEART = 'M-5 -8H5V-5H8V5H5V8H-5V5H-8V-5H-5Z'

interface CarpetCellProps {
  /** Nothing: a hole in the carpet. */
  degree?: number
  state: GameStoneState
  testId: string
  label?: string
  /** Makes it a hole that the child mends. */
  onClick?: () => void
  disabled?: boolean
}

/** One woven motif in its stone's colour. */
export function CarpetCell(props: CarpetCellProps) {
  const { degree, state, testId, label, onClick, disabled = false } = props
  const shared = {
    className: joinClasses(
      'carpet-cell',
      degree === undefined && 'is-open',
      state !== 'idle' && `is-${state}`,
    ),
    'data-degree': degree ?? 0,
    'data-state': state,
    'data-testid': testId,
  }
  const motif = degree !== undefined && (
    <svg viewBox="-18 -18 36 36" aria-hidden="true">
      <path d={MOTIF} fill={stoneColorVar(degree)} />
      <path d={HEART} fill="#fdeed5" />
      <text y={5} textAnchor="middle">
        {degree}
      </text>
    </svg>
  )
  if (!onClick) return <span {...shared}>{motif}</span>
  return (
    <ToyButton {...shared} aria-label={label} disabled={disabled} onPress={onClick}>
      {motif || '?'}
    </ToyButton>
  )
}

interface CarpetProps {
  columns: number
  rows: number
  /** How much of the game's height its cells may take. */
  share?: number
  children: ReactNode
}

/** A carpet with its fringes; its cells are the children, row by row. */
export function Carpet({ columns, rows, share = 0.5, children }: CarpetProps) {
  const { t } = useTranslation()
  return (
    <div
      className="carpet"
      role="group"
      aria-label={t('e3c.pattern.carpet')}
      style={{ '--columns': columns, '--rows': rows, '--share': share } as CSSProperties}
    >
      <div>{children}</div>
    </div>
  )
}

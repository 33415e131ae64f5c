import { joinClasses, stoneClass } from '@tuvo/ui'
import type { ComponentProps, CSSProperties } from 'react'
import { OctaveUpMark } from './OctaveUpMark'

export interface StonePadProps extends ComponentProps<'button'> {
  degree?: number | null
  octave: number
  isPressed?: boolean
  isLit?: boolean
  glow?: 'soft' | 'strong'
}

/** A stone to play on: its number, and what else a screen writes on it. */
export function StonePad({
  degree,
  octave,
  isPressed,
  isLit,
  glow,
  className,
  children,
  ...button
}: StonePadProps) {
  const isUpper = octave > 0
  return (
    <button
      type="button"
      className={joinClasses(
        stoneClass(degree, { ek: 'g-pad' }),
        isUpper && 'has-ust',
        isPressed ? 'is-pressed' : isLit && 'is-lit',
        glow && 'is-glow',
        glow === 'strong' && 'is-strong',
        className,
      )}
      style={{ '--octaves': octave } as CSSProperties}
      {...button}
    >
      {degree}
      {children}
      {isUpper && <OctaveUpMark />}
    </button>
  )
}

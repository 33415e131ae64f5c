import type { StepKind } from '@tuvo/lessons'
import { ikonlar } from './ikonlar'
import { iconKeyFor } from './kinds'

interface SahneIkonProps {
  /** A glyph from older lesson material. */
  icon?: string | null
  /** The kind of a step, a tool or a game. */
  kind: StepKind
  size?: number | string
}

/** The icon of a lesson step. */
export function SahneIkon({ icon, kind, size }: SahneIkonProps) {
  const Icon = ikonlar[iconKeyFor(icon, kind)]
  return <Icon size={size} />
}

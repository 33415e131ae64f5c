import type { LevelId, PitchSystemId } from '@tuvo/theory'

/** How the editor shows the piece, in the order of its switch. */
export const EDITOR_VIEWS = ['grid', 'staff', 'pad'] as const
export type EditorView = (typeof EDITOR_VIEWS)[number]

/** Notes stand over their stones, or are set as in print. */
export type StaffMode = 'aligned' | 'engraved'

export interface StaffAvailability {
  available: boolean
  /** Seen, but not read yet. */
  faint: boolean
  /** The child may choose to see the piece as in print. */
  engraved: boolean
}

export const ENGRAVED_LEVELS: readonly LevelId[] = ['kopru', 'tamkoma', 'yazar']

export function staffAvailability(level: LevelId, system: PitchSystemId): StaffAvailability {
  const available = level !== 'kutu' && system !== 'edo24'
  return {
    available,
    faint: available && level === 'satir',
    engraved: available && ENGRAVED_LEVELS.includes(level),
  }
}

export function effectiveStaffMode(availability: StaffAvailability, chosen: StaffMode): StaffMode {
  return availability.engraved ? chosen : 'aligned'
}

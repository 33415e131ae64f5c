/*
 * Gives each pitch system its steps per octave and a reference pitch with its frequency.
 */
import type { CatalogPitchSystem } from '../types'

/**
 * An octave above refP doubles refHz: in edo12, pitch 81 sounds at 880 Hz.
 */
export const pitchSystems: CatalogPitchSystem[] = [
  { id: 'edo12', unit: 'semitone', octave: 12, refP: 69, refHz: 440, status: 'approved' },
  {
    id: 'edo53',
    unit: 'koma',
    octave: 53,
    refP: 0,
    refHz: 392,
    status: 'proposal',
    note: 'Open: whether commas are counted from Rast.',
  },
  {
    id: 'edo24',
    unit: 'quarter-tone',
    octave: 24,
    refP: 0,
    refHz: 261.6256,
    status: 'needs-verification',
    note: 'Open: whether quarter tones are counted from C4.',
  },
]

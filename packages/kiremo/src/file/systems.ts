/*
 * Gives the fields by which a file names a catalogue scale and a pitch system. Tempered scales go
 * through a fixed table, and other kinds keep the catalogue's own kind and id.
 */
import {
  type CatalogScale,
  type PitchSystemId,
  pitchSystemById,
  type TemperedScaleId,
} from '@tuvo/theory'
import type { KiremoFile } from './schema'

type FileScaleKind = Pick<KiremoFile['scale'], 'kind'> & { id?: string }

// A scale without an id is found again by its degrees.
const scaleKinds: Record<TemperedScaleId, FileScaleKind> = {
  major: { kind: 'major' },
  minor: { kind: 'minor' },
  'harmonic-minor': { kind: 'minor', id: 'harmonic-minor' },
  dorian: { kind: 'mode', id: 'dorian' },
  phrygian: { kind: 'mode', id: 'phrygian' },
  lydian: { kind: 'mode', id: 'lydian' },
  mixolydian: { kind: 'mode', id: 'mixolydian' },
  'pentatonic-major': { kind: 'pentatonic', id: 'pentatonic-major' },
  'pentatonic-minor': { kind: 'pentatonic', id: 'pentatonic-minor' },
  blues: { kind: 'blues', id: 'blues' },
}

/** How a file names a scale of the catalogue. */
export function fileScaleKind(scaleId: string, kind: CatalogScale['kind']): FileScaleKind {
  // The cast relies on the table having an entry for each catalogue scale of kind 'scale'.
  return kind === 'scale' ? scaleKinds[scaleId as TemperedScaleId] : { kind, id: scaleId }
}

const tunings = {
  edo12: {},
  edo53: { tuning_table: 'aeu', ref_pitch: 'rast' },
  edo24: { tuning_table: '24tet', ref_pitch: 'c4' },
}

export function filePitchSystem(
  type: PitchSystemId,
  carried: Record<string, unknown> = {},
): KiremoFile['pitch_system'] {
  // No tuning fields are written for this system, so carried ones stay as they were.
  if (type === 'edo12') return { ...carried, type }
  // The tuning is spread after the carried keys, so an older table or reference gives way to the
  // one that belongs to the system.
  return { ...carried, type, ...tunings[type], ref_hz: pitchSystemById(type).refHz }
}

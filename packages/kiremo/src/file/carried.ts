/*
 * Sorts the content of a file into what a piece can edit and what it only carries along.
 * pickTracks chooses the melody and bass tracks, and extrasOf gathers the rest: unknown keys from
 * each level of the file, track details and the other tracks. The tracks and values are passed on
 * by reference, not cloned.
 */
import type { PieceExtras, TrackMeta } from '../piece/types'
import { definedKeys, type KiremoFile, type KiremoTrack } from './schema'

/** The keys of a record that the format does not define. */
export function carriedKeys(record: object, defined: readonly string[]): Record<string, unknown> {
  return Object.fromEntries(Object.entries(record).filter(([key]) => !defined.includes(key)))
}

/** One pitched track may serve as both melody and bass. */
export function pickTracks(tracks: readonly KiremoTrack[]) {
  // Without a melody role, the first track that isn't drums is taken. If that is the bass, both
  // names point to the same track.
  const melody =
    tracks.find(({ role }) => role === 'melody') ?? tracks.find(({ role }) => role !== 'drums')
  const bass = tracks.find(({ role }) => role === 'bass')
  // Compares by identity, so a second track with the role melody or bass stays among the others.
  return { melody, bass, others: tracks.filter((track) => track !== melody && track !== bass) }
}

function trackMeta({ id, role, instrument }: KiremoTrack): TrackMeta {
  // Leaves the key out when there is no instrument, so that no undefined value gets into the meta
  // data.
  return { id, role, ...(instrument !== undefined && { instrument }) }
}

/** What the piece itself has no place for, kept for writing back. */
export function extrasOf(file: KiremoFile): PieceExtras {
  const { melody, bass, others } = pickTracks(file.tracks)
  const { created, license, credits, ai_declaration } = file.meta
  return {
    version: file.version,
    created,
    license,
    credits,
    ai_declaration,
    metaExtras: carriedKeys(file.meta, definedKeys.meta),
    timeExtras: carriedKeys(file.time, definedKeys.time),
    pitchSystemExtras: carriedKeys(file.pitch_system, definedKeys.pitchSystem),
    scaleExtras: carriedKeys(file.scale, definedKeys.scale),
    fileExtras: carriedKeys(file, definedKeys.file),
    scaleVariable: file.scale.variable,
    melodyTrackMeta: melody ? trackMeta(melody) : DEFAULT_MELODY_TRACK,
    ...(bass && { bassTrackMeta: trackMeta(bass) }),
    otherTracks: others,
    ...(file.usul && { usul: file.usul }),
    chords: file.chords,
  }
}

/**
 * Stands in when a file has no pitched track. extrasOf reads it only when called, so it may be
 * declared below.
 */
export const DEFAULT_MELODY_TRACK = { id: 't1', role: 'melody', instrument: 'synth-lead' } as const
export const DEFAULT_BASS_TRACK = { id: 't2', role: 'bass', instrument: 'synth-bass' } as const

/**
 * Supplies the conversion tests with a file of three tracks and three sections. Role and events
 * are typed loosely, so a test can add events with whatever keys it needs. richFile builds new
 * objects on each call, which lets tests push events or splice tracks without touching one
 * another.
 */
interface FixtureTrack {
  id: string
  role: string
  instrument?: string
  events: Record<string, unknown>[]
}

/** A small piece file as another program might write it: rich, and with keys of its own. */
export function richFile() {
  // Drums come first and the lead's events are out of order, so a reader has to choose tracks by
  // role and sort the notes itself.
  const tracks: FixtureTrack[] = [
    {
      id: 'drums',
      role: 'drums',
      events: [
        { step: 0, len: 1, row: 'kick' },
        { step: 20, len: 4, row: 'snare' },
      ],
    },
    {
      id: 'lead',
      role: 'melody',
      instrument: 'flute',
      events: [
        { step: 9, len: 1, p: 69, glow: 3 },
        { step: 2, len: 2, p: 64, lyric: 'la', art: ['staccato'], spell: 'E4' },
        { step: 0, len: 2, p: 60, vel: 80, fine_cents: -5 },
        { step: 16, len: 1, p: 71 },
      ],
    },
    { id: 'low', role: 'bass', events: [{ step: 8, len: 8, p: 48 }] },
  ]
  // The sections cover 3 × 8 = 24 steps, and the snare ends exactly there. The keys mood, rubato
  // and colour each sit at a different level, to show that unknown keys are carried from each.
  return {
    format: 'tuvo-kiremo',
    version: '0.2.7',
    meta: { title: 'Köprü', author_code: 'OGR-07', created: '2025-03-01', mood: 'calm' },
    time: {
      step_value: '1/8',
      cycle_steps: 8,
      grouping: [2, 2, 2, 2],
      tempo: { bpm: 90, per: '1/4', feel: 'dropped' },
      sections: [
        { name: 'A', start: 0, length: 8 },
        { name: 'b2', start: 8, length: 8 },
        { name: 'A again', start: 16, length: 8 },
      ],
      rubato: true,
    },
    pitch_system: { type: 'edo12', ref_hz: 442 },
    scale: { kind: 'major', tonic: 60, degrees: [0, 2, 4, 5, 7, 9, 11] },
    tracks,
    chords: [{ root: 1 }],
    colour: 'green',
  }
}

/*
 * Holds the scales as a keyed table and derives the id types, the id list and the finished rows
 * from it. Builder functions fill in what rows of one kind share, while rast is written out in
 * full. Degrees are counted in steps of the row's own pitch system, so the same number is a
 * different interval in another system.
 */
import type { Names, ScaleRow } from './row'

/**
 * Uses satisfies, not a return type, so that kind stays the literal 'scale'. Declared as ScaleRow
 * it would widen to all three kinds, and TemperedScaleId would come out empty.
 */
function tempered(names: Names, degrees: number[], defaultTonic: number) {
  return {
    kind: 'scale',
    system: 'edo12',
    names,
    degrees,
    octave: 12,
    defaultTonic,
    karar: 1,
    region: ['tr', 'intl'],
    status: 'approved',
  } satisfies ScaleRow
}

function unwrittenMakam(names: Names): ScaleRow {
  return {
    kind: 'makam',
    system: 'edo53',
    names,
    degrees: [],
    octave: 53,
    defaultTonic: 0,
    region: ['tr', 'intl'],
    status: 'todo',
    note: 'The degrees are not written yet.',
  }
}

/**
 * Steps are quarter tones, so 7 is three and a half semitones and 14 equals the tempered fifth of
 * 7 semitones.
 */
function maqam(names: Names, degrees: number[], defaultTonic: number): ScaleRow {
  return {
    kind: 'maqam',
    system: 'edo24',
    names,
    degrees,
    octave: 24,
    defaultTonic,
    karar: 1,
    region: ['intl'],
    status: 'needs-verification',
  }
}

/**
 * Steps are commas: the gaps 9, 8, 5, 9, 9, 8 and a last 5 back to the home note add up to 53.
 */
const rast: ScaleRow = {
  kind: 'makam',
  system: 'edo53',
  names: { tr: 'Rast makamı', en: 'Makam Rast' },
  degrees: [0, 9, 17, 22, 31, 40, 48],
  octave: 53,
  defaultTonic: 0,
  // The eighth name is that of the home note one octave up.
  degreeNames: {
    tr: ['Rast', 'Dügâh', 'Segâh', 'Çargâh', 'Nevâ', 'Hüseynî', 'Eviç', 'Gerdaniye'],
  },
  karar: 1,
  guclu: 5,
  variable: {},
  keySignature: {
    notation: 'aeu',
    accidentals: [
      { letter: 'B', komas: -1 },
      { letter: 'F', komas: 4 },
    ],
  },
  region: ['tr', 'intl'],
  status: 'proposal',
}

/** The scales by their ids; the compiler asks for a new one wherever it needs a row of its own. */
const rows = {
  major: tempered({ tr: 'Majör', en: 'Major' }, [0, 2, 4, 5, 7, 9, 11], 60),
  minor: tempered({ tr: 'Minör (doğal)', en: 'Natural minor' }, [0, 2, 3, 5, 7, 8, 10], 69),
  'harmonic-minor': tempered(
    { tr: 'Armonik minör', en: 'Harmonic minor' },
    [0, 2, 3, 5, 7, 8, 11],
    69,
  ),
  dorian: tempered({ tr: 'Doryen', en: 'Dorian' }, [0, 2, 3, 5, 7, 9, 10], 62),
  phrygian: tempered({ tr: 'Frigyen', en: 'Phrygian' }, [0, 1, 3, 5, 7, 8, 10], 64),
  lydian: tempered({ tr: 'Lidyen', en: 'Lydian' }, [0, 2, 4, 6, 7, 9, 11], 65),
  mixolydian: tempered({ tr: 'Miksolidyen', en: 'Mixolydian' }, [0, 2, 4, 5, 7, 9, 10], 67),
  'pentatonic-major': tempered(
    { tr: 'Majör pentatonik', en: 'Major pentatonic' },
    [0, 2, 4, 7, 9],
    60,
  ),
  'pentatonic-minor': tempered(
    { tr: 'Minör pentatonik', en: 'Minor pentatonic' },
    [0, 3, 5, 7, 10],
    69,
  ),
  blues: {
    ...tempered({ tr: 'Blues dizisi', en: 'Blues scale' }, [0, 3, 5, 6, 7, 10], 69),
    preferFlat: true,
  },
  rast,
  huseyni: unwrittenMakam({ tr: 'Hüseyni makamı', en: 'Makam Hüseyni' }),
  nihavend: unwrittenMakam({ tr: 'Nihavend makamı', en: 'Makam Nihavend' }),
  ussak: unwrittenMakam({ tr: 'Uşşak makamı', en: 'Makam Uşşak' }),
  hicaz: unwrittenMakam({ tr: 'Hicaz makamı', en: 'Makam Hicaz' }),
  kurdilihicazkar: unwrittenMakam({ tr: 'Kürdilihicazkâr makamı', en: 'Makam Kürdilihicazkâr' }),
  'maqam-rast': maqam({ tr: 'Arap Rast makamı', en: 'Maqam Rast' }, [0, 4, 7, 10, 14, 18, 21], 0),
  'maqam-bayati': maqam(
    { tr: 'Arap Bayati makamı', en: 'Maqam Bayati' },
    [0, 3, 6, 10, 14, 16, 20],
    4,
  ),
} satisfies Record<string, ScaleRow>

export type ScaleId = keyof typeof rows
/** The scales of twelve equal semitones. */
export type TemperedScaleId = {
  /**
   * Each id maps to itself or to never, and the lookup by ScaleId then drops the nevers. The table
   * relativeMajor is keyed by this type, so a new tempered scale does not compile until it has an
   * entry there.
   */
  [Id in ScaleId]: (typeof rows)[Id] extends { kind: 'scale' } ? Id : never
}[ScaleId]

/**
 * The keys keep their written order, and the level schema accepts exactly these ids in its scale
 * offers.
 */
export const SCALE_IDS = Object.keys(rows) as ScaleId[]
export const scales = SCALE_IDS.map((id): ScaleRow & { id: ScaleId } => ({ id, ...rows[id] }))

import type { CatalogScale, Names } from '../types'

function tempered(id: string, names: Names, degrees: number[], defaultTonic: number): CatalogScale {
  return {
    id,
    kind: 'scale',
    system: 'edo12',
    names,
    degrees,
    octave: 12,
    defaultTonic,
    karar: 1,
    region: ['tr', 'intl'],
    status: 'approved',
  }
}

function unwrittenMakam(id: string, names: Names): CatalogScale {
  return {
    id,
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

function maqam(id: string, names: Names, degrees: number[], defaultTonic: number): CatalogScale {
  return {
    id,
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

const rast: CatalogScale = {
  id: 'rast',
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

export const scales: CatalogScale[] = [
  tempered('major', { tr: 'Majör', en: 'Major' }, [0, 2, 4, 5, 7, 9, 11], 60),
  tempered('minor', { tr: 'Minör (doğal)', en: 'Natural minor' }, [0, 2, 3, 5, 7, 8, 10], 69),
  tempered(
    'harmonic-minor',
    { tr: 'Armonik minör', en: 'Harmonic minor' },
    [0, 2, 3, 5, 7, 8, 11],
    69,
  ),
  tempered('dorian', { tr: 'Dorian', en: 'Dorian' }, [0, 2, 3, 5, 7, 9, 10], 62),
  tempered('phrygian', { tr: 'Frigyen', en: 'Phrygian' }, [0, 1, 3, 5, 7, 8, 10], 64),
  tempered('lydian', { tr: 'Lidyen', en: 'Lydian' }, [0, 2, 4, 6, 7, 9, 11], 65),
  tempered('mixolydian', { tr: 'Miksolidyen', en: 'Mixolydian' }, [0, 2, 4, 5, 7, 9, 10], 67),
  tempered(
    'pentatonic-major',
    { tr: 'Majör pentatonik', en: 'Major pentatonic' },
    [0, 2, 4, 7, 9],
    60,
  ),
  tempered(
    'pentatonic-minor',
    { tr: 'Minör pentatonik', en: 'Minor pentatonic' },
    [0, 3, 5, 7, 10],
    69,
  ),
  {
    ...tempered('blues', { tr: 'Blues dizisi', en: 'Blues scale' }, [0, 3, 5, 6, 7, 10], 69),
    preferFlat: true,
  },
  rast,
  unwrittenMakam('huseyni', { tr: 'Hüseyni makamı', en: 'Makam Hüseyni' }),
  unwrittenMakam('nihavend', { tr: 'Nihavend makamı', en: 'Makam Nihavend' }),
  unwrittenMakam('ussak', { tr: 'Uşşak makamı', en: 'Makam Uşşak' }),
  unwrittenMakam('hicaz', { tr: 'Hicaz makamı', en: 'Makam Hicaz' }),
  unwrittenMakam('kurdilihicazkar', { tr: 'Kürdilihicazkâr makamı', en: 'Makam Kürdilihicazkâr' }),
  maqam('maqam-rast', { tr: 'Arap Rast makamı', en: 'Maqam Rast' }, [0, 4, 7, 10, 14, 18, 21], 0),
  maqam(
    'maqam-bayati',
    { tr: 'Arap Bayati makamı', en: 'Maqam Bayati' },
    [0, 3, 6, 10, 14, 16, 20],
    4,
  ),
]

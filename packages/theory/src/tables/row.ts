// What a row of the scales and the cycles says besides its id: the ids follow from the rows.

/** Rows are offered when approved or proposed; ids of every row can always be resolved. */
export type CatalogStatus = 'approved' | 'proposal' | 'needs-verification' | 'todo'
export type Region = 'tr' | 'intl'
export type PitchSystemId = 'edo12' | 'edo53' | 'edo24'

export interface Names {
  tr: string
  en?: string
}

export interface ScaleRow {
  kind: 'scale' | 'makam' | 'maqam'
  system: PitchSystemId
  names: Names
  /** Steps of each degree above the tonic; degree 1 is the first entry. */
  degrees: number[]
  octave: number
  defaultTonic: number
  degreeNames?: { tr?: string[]; en?: string[] }
  karar?: 1
  guclu?: number
  variable?: Record<string, unknown>
  keySignature?: { notation: string; accidentals: { letter: string; komas: number }[] }
  preferFlat?: boolean
  region: Region[]
  status: CatalogStatus
  note?: string
}

export interface CycleRow {
  steps: number
  stepValue: [number, number]
  grouping: number[]
  meter: [number, number]
  tempoUnit: 'quarter' | 'eighth'
  defaultBpm: number
  status: CatalogStatus
  note?: string
}

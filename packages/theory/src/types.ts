import type { LevelId } from './levelId'
import type { CycleId } from './tables/cycles'
import type { CatalogStatus, CycleRow, Names, PitchSystemId, Region, ScaleRow } from './tables/row'
import type { ScaleId } from './tables/scales'

export type { TemperedScaleId } from './tables/scales'
export type { CatalogStatus, CycleId, Names, PitchSystemId, Region, ScaleId }

export type Locale = 'tr' | 'en'
export type NamingId = 'solfege' | 'letters' | 'numbers' | 'makam'
export type PadLayout = 'single' | 'grid4' | 'grid8'

export interface CatalogColor {
  degree: number | null
  id: string
  names: Names
  hex: string
  pattern: string
  textColor: string
  status: CatalogStatus
}

export interface CatalogPitchSystem {
  id: PitchSystemId
  unit: string
  octave: number
  refP: number
  refHz: number
  status: CatalogStatus
  note?: string
}

export interface CatalogScale extends ScaleRow {
  /** A `ScaleId`, or the word by which a piece file calls a scale of its own. */
  id: string
}

export interface CatalogNaming {
  id: NamingId
  kind: string
  names: string[]
  sharp: string
  flat: string
  defaultLocale: Locale | null
  status: CatalogStatus
}

export interface CatalogCycle extends CycleRow {
  id: CycleId
}

export interface LevelOffer<Id extends string> {
  id: Id
  region?: Region
}

export type LevelRows =
  | { mode: 'degrees'; degrees: number[]; upper: boolean }
  | { mode: 'scale'; upper: boolean }
  | { mode: 'all-steps' }

export interface CatalogLevel {
  id: LevelId
  names: Names
  rows: LevelRows
  cycles: LevelOffer<CycleId>[]
  scales: LevelOffer<ScaleId>[]
  notation: string
  features: string[]
  status: CatalogStatus
}

export interface CatalogUsul {
  id: string
  names: Names
  cycle: CycleId | null
  strokes: { step: number; stroke: string }[]
  status: CatalogStatus
  note?: string
}

export interface TheoryCatalog {
  colors: CatalogColor[]
  pitchSystems: CatalogPitchSystem[]
  scales: CatalogScale[]
  naming: CatalogNaming[]
  cycles: CatalogCycle[]
  levels: CatalogLevel[]
  usul: CatalogUsul[]
}

/** A scale as a piece file describes it; it may be one that the catalogue does not hold. */
export interface ScaleDescription {
  id?: string
  kind?: string
  system?: PitchSystemId
  tonic?: number
  defaultTonic?: number
  octave?: number
  degrees: number[]
}

export type ScaleLike = string | CatalogScale | ScaleDescription

/** One row of a level's grid, pad row or game pads. */
export interface PitchRow {
  degree: number | null
  /** 0, or 1 for the home note one octave up. */
  octave: number
  p: number
  inScale: boolean
}

export interface DegreePosition {
  degree: number
  octave: number
  inScale: boolean
  nearestLower?: number
}

export interface PadCell {
  row: number
  col: number
  degree: number
  octave: number
  p: number
}

export interface TimeSignature {
  num: number
  den: number
}

export interface Tempo {
  bpm: number
  per: '1/4' | '1/8' | '1/16'
}

export type StepValue = '1/4' | '1/8' | '1/16' | '1/12' | '1/24'

export interface PieceTime {
  /** The note value of one step. */
  stepValue: StepValue
  cycleSteps: number
  /** The beat groups; they sum to `cycleSteps`. */
  grouping: number[]
  tempo: Tempo
  swing: number
}

/*
 * Holds the rhythmic cycles as a keyed table and derives the id type, the id list and the finished
 * rows from it. A new cycle needs just one entry here to appear in all three.
 */
import type { CycleRow } from './row'

/**
 * Unit and tempo travel as a pair, because the number means nothing without its unit: 240 eighths
 * a minute are 120 quarters.
 */
const inQuarters = { tempoUnit: 'quarter', defaultBpm: 80 } as const
const inEighths = { tempoUnit: 'eighth', defaultBpm: 240 } as const

/**
 * In each row the steps fill one bar of the meter, as 12 · 1/16 = 3/4 in c12, and the grouping
 * adds up to the steps.
 */
const rows = {
  c8: {
    steps: 8,
    stepValue: [1, 8],
    grouping: [2, 2, 2, 2],
    meter: [4, 4],
    ...inQuarters,
    status: 'approved',
  },
  c16: {
    steps: 16,
    stepValue: [1, 16],
    grouping: [4, 4, 4, 4],
    meter: [4, 4],
    ...inQuarters,
    status: 'approved',
  },
  c12: {
    steps: 12,
    stepValue: [1, 16],
    grouping: [4, 4, 4],
    meter: [3, 4],
    ...inQuarters,
    status: 'approved',
  },
  c6: {
    steps: 6,
    stepValue: [1, 8],
    grouping: [3, 3],
    meter: [6, 8],
    ...inEighths,
    status: 'approved',
  },
  c5: {
    steps: 5,
    stepValue: [1, 8],
    grouping: [2, 3],
    meter: [5, 8],
    ...inEighths,
    status: 'approved',
  },
  c7: {
    steps: 7,
    stepValue: [1, 8],
    grouping: [2, 2, 3],
    meter: [7, 8],
    ...inEighths,
    status: 'needs-verification',
    note: 'The grouping 2+2+3 is provisional.',
  },
  c9: {
    steps: 9,
    stepValue: [1, 8],
    grouping: [2, 2, 2, 3],
    meter: [9, 8],
    ...inEighths,
    status: 'approved',
  },
} satisfies Record<string, CycleRow>

export type CycleId = keyof typeof rows

/**
 * Object.keys is typed as string[], hence the cast; the ids keep the order in which the rows are
 * written.
 */
export const CYCLE_IDS = Object.keys(rows) as CycleId[]
export const cycles = CYCLE_IDS.map((id): CycleRow & { id: CycleId } => ({ id, ...rows[id] }))

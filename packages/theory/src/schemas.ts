/*
 * Describes at run time what each catalogue table may hold, in schemas that mirror the catalogue's
 * types. Small shared pieces are combined into one row schema per table, and two rows carry checks
 * across their fields: a scale's degrees and a cycle's grouping. The satisfies clauses at the end
 * tie every schema to its type, so a mismatch between them stops compilation.
 */
import { LEVEL_IDS } from './levelId'
import { CYCLE_IDS } from './tables/cycles'
import { SCALE_IDS } from './tables/scales'
import type {
  CatalogColor,
  CatalogCycle,
  CatalogLevel,
  CatalogNaming,
  CatalogPitchSystem,
  CatalogScale,
  CatalogUsul,
  TheoryCatalog,
} from './types'
import * as z from './zod'

const status = z.enum(['approved', 'proposal', 'needs-verification', 'todo'])
const region = z.enum(['tr', 'intl'])
const names = z.object({ tr: z.string(), en: z.optional(z.string()) })
const note = z.optional(z.string())
/**
 * Six upper-case digits are required; '#ffaa00' and the short form '#FA0' are refused.
 */
const hex = z.string().check(z.regex(/^#[0-9A-F]{6}$/))
const whole = z.int()
const wholeFrom = (least: number) => z.int().check(z.minimum(least))
const systemId = z.enum(['edo12', 'edo53', 'edo24'])

/**
 * A colour may belong to no degree, which is written as null and not left out.
 */
const color = z.object({
  degree: z.nullable(z.int().check(z.minimum(1), z.maximum(7))),
  id: z.string(),
  names,
  hex,
  pattern: z.string(),
  textColor: hex,
  status,
})

/**
 * The reference pitch may be any number, but its frequency has to be above zero.
 */
const pitchSystem = z.object({
  id: systemId,
  unit: z.string(),
  octave: wholeFrom(1),
  refP: z.number(),
  refHz: z.number().check(z.positive()),
  status,
  note,
})

function areSoundDegrees({ degrees, octave }: { degrees: number[]; octave: number }): boolean {
  // The first step must be 0 and each later one greater than its neighbour, which rules out
  // duplicates as well as wrong order.
  const rises = degrees.every((step, i) => (i === 0 ? step === 0 : step > degrees[i - 1]))
  // Five admits the pentatonic scales. The octave itself is excluded, since it is degree 1 again:
  // rast ends at 48, below 53.
  return degrees.length >= 5 && degrees.length <= 9 && rises && degrees.every((s) => s < octave)
}

const scale = z
  .object({
    id: z.string(),
    kind: z.enum(['scale', 'makam', 'maqam']),
    system: systemId,
    names,
    degrees: z.array(whole),
    octave: wholeFrom(1),
    defaultTonic: whole,
    degreeNames: z.optional(
      z.object({ tr: z.optional(z.array(z.string())), en: z.optional(z.array(z.string())) }),
    ),
    karar: z.optional(z.literal(1)),
    guclu: z.optional(wholeFrom(1)),
    variable: z.optional(z.record(z.string(), z.unknown())),
    keySignature: z.optional(
      z.object({
        notation: z.string(),
        accidentals: z.array(z.object({ letter: z.string(), komas: whole })),
      }),
    ),
    preferFlat: z.optional(z.boolean()),
    region: z.array(region),
    status,
    note,
  })
  .check(
    z.refine((row) => row.status === 'todo' || areSoundDegrees(row), {
      // The callback's input is not typed as a scale, hence the cast; the id in the message shows
      // which row failed.
      error: ({ input }) =>
        `${(input as CatalogScale).id}: degrees 5-9 öğe, 0'dan başlayan, artan, oktavdan küçük olmalı`,
    }),
  )

/**
 * The names may be empty, as they are for namings that work from degrees.
 */
const naming = z.object({
  id: z.enum(['solfege', 'letters', 'numbers', 'makam']),
  kind: z.string(),
  names: z.array(z.string()),
  sharp: z.string(),
  flat: z.string(),
  defaultLocale: z.nullable(z.enum(['tr', 'en'])),
  status,
})

const ratio = z.tuple([wholeFrom(1), wholeFrom(1)])

const cycleId = z.enum(CYCLE_IDS)

/**
 * The groups have to fill the cycle exactly: c7 has 2 + 2 + 3 = 7 steps. A row whose groups add up
 * to 6 or 8 would be refused.
 */
const cycle = z
  .object({
    id: cycleId,
    steps: wholeFrom(1),
    stepValue: ratio,
    grouping: z.array(wholeFrom(1)),
    meter: ratio,
    tempoUnit: z.enum(['quarter', 'eighth']),
    defaultBpm: z.number().check(z.positive()),
    status,
    note,
  })
  .check(
    z.refine((row) => row.grouping.reduce((sum, group) => sum + group, 0) === row.steps, {
      error: 'gruplama toplamı adım sayısına eşit olmalı',
    }),
  )

/**
 * Keeping Id generic preserves the literal ids in the schema's output type; with plain strings it
 * would no longer fit the level type.
 */
const offersOf = <Id extends string>(ids: Id[]) =>
  z.array(z.object({ id: z.enum(ids), region: z.optional(region) }))

/**
 * The mode decides which other fields a rows object needs: 'degrees' wants a list and upper,
 * 'scale' only upper, 'all-steps' neither. Offers may name only ids that exist in the cycle and
 * scale tables.
 */
const level = z.object({
  id: z.enum(LEVEL_IDS),
  names,
  rows: z.discriminatedUnion('mode', [
    z.object({ mode: z.literal('degrees'), degrees: z.array(wholeFrom(1)), upper: z.boolean() }),
    z.object({ mode: z.literal('scale'), upper: z.boolean() }),
    z.object({ mode: z.literal('all-steps') }),
  ]),
  cycles: offersOf(CYCLE_IDS),
  scales: offersOf(SCALE_IDS),
  notation: z.string(),
  features: z.array(z.string()),
  status,
})

/**
 * Strokes count their steps from 0, unlike scale degrees, which start at 1. The cycle may be null
 * but has to be present.
 */
const usul = z.object({
  id: z.string(),
  names,
  cycle: z.nullable(cycleId),
  strokes: z.array(z.object({ step: wholeFrom(0), stroke: z.string() })),
  status,
  note,
})

/** The form of each of the catalogue's tables. */
export const tableSchemas = {
  colors: z.array(color) satisfies z.ZodMiniType<CatalogColor[]>,
  pitchSystems: z.array(pitchSystem) satisfies z.ZodMiniType<CatalogPitchSystem[]>,
  scales: z.array(scale) satisfies z.ZodMiniType<CatalogScale[]>,
  naming: z.array(naming) satisfies z.ZodMiniType<CatalogNaming[]>,
  cycles: z.array(cycle) satisfies z.ZodMiniType<CatalogCycle[]>,
  levels: z.array(level) satisfies z.ZodMiniType<CatalogLevel[]>,
  usul: z.array(usul) satisfies z.ZodMiniType<CatalogUsul[]>,
} satisfies Record<keyof TheoryCatalog, z.ZodMiniType>

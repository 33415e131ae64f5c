/*
 * Holds the level schemas of the meter games and the types inferred from them. Fields that a round
 * needs are still optional, because a level may take them from the game around it. The objects are
 * strict, so a misspelt field is refused instead of being ignored. Limits here concern one field
 * at a time; totals and matches between fields are left to the family's checks.
 */
import * as z from '../../schema'
import { degree, lowDegree, on } from '../kit'

/**
 * Shared by target and options, so both are held to the same limits.
 */
const grouping = z.array(z.int().min(1).max(4)).min(2).max(5)

/**
 * Takes a narrower grouping than the group game: at least three groups, each 2 or 3. The smallest
 * total is therefore 6, which the check still has to refuse.
 */
export const limpLevelSchema = z.strictObject({
  grouping: z
    .array(z.enum([2, 3]))
    .min(3)
    .max(5)
    .optional(),
  bars: z.int().min(1).max(6).optional(),
  hide: on,
  accent: z.enum(['groups', 'bar']).optional(),
})
export type LimpLevel = z.infer<typeof limpLevelSchema>

/**
 * When present, options holds exactly three groupings; whether the target is among them is not
 * tested here.
 */
export const groupLevelSchema = z.strictObject({
  task: z.enum(['make', 'find', 'count']).optional(),
  target: grouping.optional(),
  options: z.array(grouping).length(3).optional(),
  ask: z.enum(['last', 'first']).optional(),
})
export type GroupLevel = z.infer<typeof groupLevelSchema>

export const programLevelSchema = z.strictObject({
  count: z.int().min(2).max(4).optional(),
  noFastPair: on,
  startQuiet: on,
  endLoud: on,
})
export type ProgramLevel = z.infer<typeof programLevelSchema>

export const countinLevelSchema = z.strictObject({
  beats: z.enum([3, 4]).optional(),
  bpm: z.int().min(50).max(140).optional(),
  keep: z.int().min(4).max(16).optional(),
  hold: on,
})
export type CountinLevel = z.infer<typeof countinLevelSchema>

export const elevatorLevelSchema = z.strictObject({
  routes: z.array(z.array(degree).min(1).max(3)).min(1).max(6).optional(),
  blind: on,
})
export type ElevatorLevel = z.infer<typeof elevatorLevelSchema>

/**
 * asks may name any low degree at this point. Whether it lies among degrees can be told only once
 * the level and its game are merged.
 */
export const twinLevelSchema = z.strictObject({
  task: z.enum(['pair', 'which']).optional(),
  degrees: z.array(lowDegree).min(3).max(7).optional(),
  asks: z.array(lowDegree).min(1).max(6).optional(),
  dir: z.enum(['up', 'down']).optional(),
})
export type TwinLevel = z.infer<typeof twinLevelSchema>

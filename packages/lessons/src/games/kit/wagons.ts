/*
 * Lists the wagon kinds once, for both type and schema.
 */
import * as s from '../../schema'

export const WAGON_KINDS = ['long', 'short', 'rest'] as const
export type WagonKind = (typeof WAGON_KINDS)[number]

export const wagonKind = s.enum(WAGON_KINDS)

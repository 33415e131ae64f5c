/*
 * Field schemas for round levels: a tune of two to six degrees and a seed.
 */
import * as z from '../../schema'
import { degree, seedUpTo } from '../kit'

export const tune = z.array(degree).min(2).max(6)
export const seed = seedUpTo(9999)

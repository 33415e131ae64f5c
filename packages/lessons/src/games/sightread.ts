/*
 * Defines a step whose tunes sit in its levels, each with an optional tempo, and leaves their
 * checking to checkTunes.
 */
import * as s from '../schema'
import { asShown, checkTunes, game, levelTune, ofLevels } from './kit'

/**
 * Lies inside the 150 to 500 range that windowMs accepts below.
 */
export const SIGHTREAD_WINDOW_MS = 350
export const SIGHTREAD_MIN_HIT = 0.7

const levelSchema = s.strictObject({ tune: levelTune, bpm: s.int().min(40).max(160).optional() })
export type SightreadLevel = s.infer<typeof levelSchema>

export const sightreadGame = game({
  schema: ofLevels('sightread', levelSchema).extend({
    practice: s.boolean().optional(),
    windowMs: s.int().min(150).max(500).optional(),
    minHit: s.number().min(0.5).max(1).optional(),
  }),
  minutes: { first: 2.3, further: 1.8 },
  check: checkTunes,
})

export const sightreadWay = asShown

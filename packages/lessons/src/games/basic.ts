/*
 * Describes four small games and the rules a schema cannot express, such as those that need the
 * tune or the degrees of the level. The checks of `jigsaw` and `spot` read the tune played with
 * the game, the other two only their own fields. `changedNote` serves both the check of a `spot`
 * and the altered tune, so what is checked is also what sounds.
 */
import * as z from '../schema'
import {
  type DegreeNote,
  degree,
  type GameNote,
  gameFamily,
  hasRepeats,
  outsideLevel,
  rhythmSquares,
  soundingNotes,
  toDegreeNote,
} from './kit'

/** How far a tap may lie from its sound, and how many sounds it takes, unless a game says so. */
export const RHYTHM_WINDOW_MS = 180
export const RHYTHM_MIN_HIT = 0.75

/** More do not fit on a tablet held sideways. */
const JIGSAW_MAX_PIECES = 20

const echo = z.strictObject({
  kind: z.literal('echo'),
  degrees: z.array(degree).min(2).max(8),
  rounds: z.int().min(1).max(8),
  start: z.int().min(1).max(4).optional(),
  endOn: degree.optional(),
})

const rhythm = z.strictObject({
  kind: z.literal('rhythm'),
  pattern: z.array(rhythmSquares).min(2).max(16),
  windowMs: z.int().min(60).max(400).optional(),
  minHit: z.number().min(0.5).max(1).optional(),
})

const jigsaw = z.strictObject({
  kind: z.literal('jigsaw'),
  chunk: z.enum([1, 2]).optional(),
})

/**
 * A change that names neither field would leave the tune as it was, so it is refused before any
 * tune is looked at.
 */
const spotChange = z
  .strictObject({
    index: z.int().min(0).max(31),
    degree: degree.optional(),
    len: z.int().min(1).max(16).optional(),
  })
  .refine((change) => change.degree || change.len, 'degree ya da len gerekir')

const spot = z.strictObject({ kind: z.literal('spot'), change: spotChange })

export type SpotChange = z.infer<typeof spotChange>

function changedNote(note: DegreeNote, change: SpotChange): DegreeNote {
  // A field left out keeps the note's own value: length 1 on { d: 3, len: 2 } gives { d: 3, len: 1
  // }.
  return { d: change.degree ?? note.d, len: change.len ?? note.len }
}

/** The tune as it sounds the second time, when the child listens for the note that changed. */
export function applySpotChange(tune: readonly GameNote[], change: SpotChange): GameNote[] {
  return tune.map((note, i) =>
    i === change.index ? changedNote(toDegreeNote(note), change) : note,
  )
}

export const basicFamily = gameFamily([echo, rhythm, jigsaw, spot], {
  echo({ degrees, endOn }, { allowed, report }) {
    if (outsideLevel([...degrees, endOn], allowed)) report('echo derecesi basamakta yok')
    if (hasRepeats(degrees)) report('echo degrees tekrarsız olmalı')
    if (endOn && !degrees.includes(endOn)) report('endOn degrees içinde olmalı')
  },

  rhythm({ pattern }, { report }) {
    // Negative squares are silent, so [2, -2] holds one note only.
    if (pattern.filter((squares) => squares > 0).length < 2)
      report('rhythm en az iki nota içermeli')
  },

  // A missing tune counts as an empty one and gets the message about too few notes.
  jigsaw({ chunk = 1 }, { play = [], report }) {
    if (soundingNotes(play).length < 3) report('jigsaw için en az 3 çalan notalı play gerekir')
    // Rests fill pieces too, though they do not count as sounding notes above. Rounding up leaves
    // a last, shorter piece: 21 notes in twos make 11.
    const pieces = Math.ceil(play.length / chunk)
    if (pieces > JIGSAW_MAX_PIECES)
      report(
        `jigsaw en çok ${JIGSAW_MAX_PIECES} parça olabilir (play ${play.length} nota / chunk ${chunk} = ${pieces}): yatay tablette sığmaz`,
      )
  },

  spot({ change }, { play, allowed, report }) {
    if (!play) return report('spot için play gerekir')
    const note = play[change.index]
    // Catches both an index behind the end of the tune and a rest, whose degree is 0.
    if (!note?.d) return report('spot change.index çalan bir notayı göstermeli')
    const changed = changedNote(note, change)
    // Compared after the gaps are filled in, so writing out a value the note already has does not
    // pass as a change.
    if (changed.d === note.d && changed.len === note.len)
      return report('spot change notayı değiştirmiyor')
    if (outsideLevel([change.degree], allowed)) report('spot change.degree basamakta yok')
  },
})

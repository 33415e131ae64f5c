/*
 * Changes one note of a tune in degree, length or both, and checks that the change is a real one.
 * The step check and applySpotChange share changedNote, so both work out the new note in the same
 * way. The check gives at most one finding, since each rule before the last returns when it is
 * broken.
 */
import * as s from '../schema'
import {
  asShown,
  type DegreeNote,
  degree,
  type GameNote,
  game,
  outsideLevel,
  toDegreeNote,
} from './kit'

const spotChange = s
  .strictObject({
    index: s.int().min(0).max(31),
    degree: degree.optional(),
    len: s.int().min(1).max(16).optional(),
  })
  .refine((change) => change.degree || change.len, 'degree ya da len gerekir')

export type SpotChange = s.infer<typeof spotChange>

function changedNote(note: DegreeNote, change: SpotChange): DegreeNote {
  return { d: change.degree ?? note.d, len: change.len ?? note.len }
}

/** The tune as it sounds the second time, when the child listens for the note that changed. */
export function applySpotChange(tune: readonly GameNote[], change: SpotChange): GameNote[] {
  // Other notes keep their written form, bare number or object, and an index past the end changes
  // nothing.
  return tune.map((note, i) =>
    i === change.index ? changedNote(toDegreeNote(note), change) : note,
  )
}

export const spotGame = game({
  schema: s.strictObject({ kind: s.literal('spot'), change: spotChange }),
  minutes: 1,
  check({ change }, { play, allowed, report }) {
    if (!play) return report('spot için play gerekir')
    const note = play[change.index]
    // Catches both an index past the end and a rest, whose degree is 0.
    if (!note?.d) return report('spot change.index çalan bir notayı göstermeli')
    const changed = changedNote(note, change)
    if (changed.d === note.d && changed.len === note.len)
      return report('spot change notayı değiştirmiyor')
    if (outsideLevel([change.degree], allowed)) report('spot change.degree basamakta yok')
  },
})

export const spotWay = asShown

import type { LineupLevel } from '@tuvo/lessons'
import { expect, test } from 'vitest'
import { buildLineupRound } from './rules'

const degrees = [1, 2, 3, 4, 5, 6, 7, 8]
const stepsOf = (notes: number[]) => notes.slice(1).map((degree, at) => degree - notes[at])

test.each<[string, Partial<LineupLevel>]>([
  ['copy', {}],
  ['near', { disguise: 'near' }],
  ['shift', { disguise: 'shift', shift: 2 }],
  ['tempo', { disguise: 'tempo', tempo: 'slow' }],
])('in a line-up of "%s" one of four plays the tune of the suspect', (_, level) => {
  for (let seed = 1; seed <= 50; seed++) {
    const { suspect, candidates, answer } = buildLineupRound({ degrees, ...level, seed }, 0)
    const sameSteps = candidates.filter(
      ({ notes }) => stepsOf(notes).join() === stepsOf(suspect.notes).join(),
    )
    expect(candidates).toHaveLength(4)
    expect(sameSteps).toEqual([candidates[answer]])
    expect(candidates[answer].notes[0] - suspect.notes[0]).toBe(level.shift ?? 0)
  }
})

import { type CanonGame, type DegreeNote, totalLength } from '@tuvo/lessons'
import { type GameSound, notesToEvents, type Slots } from '../../kit'

export type Register = 'high' | 'low'

/** Neighbours and sevenths rub against each other. */
const CLASHES = [1, 6]

/** The square where the second voice begins: when the first one reaches that note. */
export const entrySquare = (notes: readonly DegreeNote[], offset: number) =>
  totalLength(notes.slice(0, offset))

interface Voices {
  notes: readonly DegreeNote[]
  offset: number
  /** The second voice's register; the low voice sounds an octave below. */
  follower: Register
  squareSec: number
  octave: number
  pitchOf: (degree: number) => number | undefined
}

/** The tune twice, the second time later and in the other register; tagged by voice and note. */
export function canonSounds(canon: Voices): GameSound[] {
  const { notes, offset, follower, squareSec, octave, pitchOf } = canon
  return [0, 1].flatMap((voice) => {
    const isLow = (follower === 'low') === (voice === 1)
    const from = voice * entrySquare(notes, offset) * squareSec
    const tag = (index: number) => `${voice}:${index}`
    return notesToEvents(notes, squareSec, { from, tag }).flatMap(({ d, ...sound }) => {
      const p = pitchOf(d)
      return p === undefined ? [] : [{ ...sound, p: isLow ? p - octave : p }]
    })
  })
}

/** What is wrong with a written canon; nothing when it sounds well, or isn't finished. */
export function checkCanonMake(
  { offset = 1, avoid = CLASHES }: Pick<CanonGame, 'offset' | 'avoid'>,
  written: Slots<number>,
): 'hintFlat' | 'hintClash' | undefined {
  if (written.includes(undefined)) return undefined
  if (new Set(written).size < 2) return 'hintFlat'
  const clashes = written.some((degree = 0, at) => {
    const echo = written[at - offset]
    return echo !== undefined && avoid.includes(Math.abs(degree - echo))
  })
  return clashes ? 'hintClash' : undefined
}

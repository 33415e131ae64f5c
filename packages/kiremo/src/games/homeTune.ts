import { degreeRows, homeRow } from '../dictation/rows'
import { pickRandom, type Random } from '../random'

/** A tune of four notes that comes home at its end, or stays on the way. */
export interface HomeTune {
  pitches: number[]
  degrees: number[]
  isHome: boolean
}

export type HomeAnswer = 'home' | 'away'

const NOTE_SEC = 0.42
const SOUNDING_SEC = NOTE_SEC * 0.9
const LAST_NOTE_SEC = 0.8

export function homeGameMelody(
  level: string,
  scaleId: string,
  tonic: number | undefined,
  random: Random,
): HomeTune {
  const rows = degreeRows(level, scaleId, tonic)
  const home = homeRow(rows)
  const others = rows.filter((row) => row !== home)
  if (others.length === 0) throw new RangeError('Karar dışı satır yok')
  const homeOrOther = () => (random() < 0.5 ? home : pickRandom(random, others))
  // The order of the draws is part of the game: a seed gives the same tunes everywhere.
  const first = homeOrOther()
  const middle = [pickRandom(random, rows), pickRandom(random, rows)]
  const last = homeOrOther()
  const notes = [first, ...middle, last]
  return {
    pitches: notes.map(({ p }) => p),
    degrees: notes.map(({ degree }) => degree),
    isHome: last === home,
  }
}

/** When each note sounds, in seconds. */
export function homeGameSchedule({ pitches }: HomeTune) {
  return pitches.map((p, index) => ({
    p,
    offsetSec: index * NOTE_SEC,
    durationSec: index === pitches.length - 1 ? LAST_NOTE_SEC : SOUNDING_SEC,
  }))
}

export function isHomeAnswerCorrect(tune: HomeTune, answer: HomeAnswer): boolean {
  return (answer === 'home') === tune.isHome
}

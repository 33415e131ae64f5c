import {
  foldUpperHome,
  HIDE_MIN_GAP,
  type HideLevel,
  pickRandom,
  type Random,
  seededRandom,
} from '@tuvo/lessons'
import { seedForRound, shuffle } from '../../kit'

/** What hides behind the curtain, and what the child can answer. */
export interface HideRound {
  task: NonNullable<HideLevel['task']>
  /** The hidden degrees, from low to high. */
  mix: number[]
  /** The degrees of the cards or of the stairs. */
  candidates: number[]
  /** The numbers to choose from. */
  options: number[]
  answer: number
}

export type HideConfig = HideLevel

const MOST_TRIES = 60
const OUTSIDERS = 3

const ascending = (degrees: readonly number[]) => [...degrees].sort((a, b) => a - b)

/** Takes degrees in their order, without those that sound too much like one taken before. */
function takeVoices(degrees: readonly number[], count: number): number[] {
  const mix: number[] = []
  for (const degree of degrees) {
    const fits = mix.every(
      (other) =>
        foldUpperHome(other) !== foldUpperHome(degree) && Math.abs(other - degree) >= HIDE_MIN_GAP,
    )
    if (fits && mix.length < count) mix.push(degree)
  }
  return ascending(mix)
}

export function pickHiddenVoices(degrees: readonly number[], count: number, random: Random) {
  for (let tries = 0; tries < MOST_TRIES; tries++) {
    const mix = takeVoices(shuffle(degrees, random), count)
    if (mix.length === count) return mix
  }
  return takeVoices(ascending(degrees), count)
}

export function buildHideRound(level: HideConfig, index: number, seed?: number): HideRound {
  const { task = 'which', degrees = [], voices = 2, count, find = 'low' } = level
  const random = seededRandom(seedForRound(level.seed, seed, index))
  const hidden = task === 'how-many' ? (count ?? 1 + Math.floor(random() * voices)) : voices
  const mix = pickHiddenVoices(degrees, hidden, random)
  const round = { task, mix, candidates: [], options: [] }
  if (task === 'how-many') {
    const options = Array.from({ length: voices }, (_, i) => i + 1)
    return { ...round, options, answer: mix.length }
  }
  if (task === 'low-high') {
    const answer = find === 'high' ? mix[mix.length - 1] : mix[0]
    return { ...round, candidates: ascending([...new Set(degrees)]), answer }
  }
  const answer = pickRandom(random, mix)
  const inside = mix.map(foldUpperHome)
  const outsiders = shuffle(
    degrees.filter((degree) => !inside.includes(foldUpperHome(degree))),
    random,
  )
  const candidates = shuffle([answer, ...outsiders.slice(0, OUTSIDERS)], random)
  return { ...round, candidates, answer }
}

export type HideHint = 'which' | 'count' | 'lower' | 'higher'

/** Nothing for a right answer, else where to listen again. */
export function hideHint({ task, mix, answer }: HideRound, given: number): HideHint | undefined {
  if (task === 'which' ? mix.includes(given) : given === answer) return undefined
  if (task === 'which') return 'which'
  if (task === 'how-many') return 'count'
  return given > answer ? 'lower' : 'higher'
}

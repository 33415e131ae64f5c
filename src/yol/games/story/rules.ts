import {
  STORY_DIAL_VALUES,
  type StoryDial,
  type StoryGame,
  type StoryScene,
  seededRandom,
} from '@tuvo/lessons'
import type { GameSound } from '../../kit'

export type StorySettings = { [Dial in StoryDial]?: string }

const PHRASE_NOTES = 6
const SCENE_GAP_SEC = 0.6

/** The seconds from one note to the next, its share that sounds, and its force, by the dials. */
const SPACING_SEC: Record<string, number> = { slow: 0.7, fast: 0.26 }
const LENGTH_SHARE: Record<string, number> = { long: 1.1, short: 0.3 }
const VELOCITY: Record<string, number> = { soft: 45, loud: 112 }

/** A seed made from a scene's name, so that the scene always has the same tune. */
export function sceneSeed(id: string): number {
  let hash = 2166136261
  for (let i = 0; i < id.length; i++) hash = Math.imul(hash ^ id.charCodeAt(i), 16777619)
  return hash >>> 0
}

function poolOf(degrees: readonly number[], height?: string): number[] {
  const sorted = [...degrees].sort((a, b) => a - b)
  const half = Math.ceil(sorted.length / 2)
  if (height === 'low') return sorted.slice(0, half)
  return height === 'high' ? sorted.slice(-half) : sorted
}

/** The places of the notes: going up, going down, or step by step in any direction. */
function wayThrough(size: number, dir: string | undefined, random: () => number): number[] {
  const top = size - 1
  let at = Math.floor(random() * size)
  return Array.from({ length: PHRASE_NOTES }, (_, note) => {
    const last = PHRASE_NOTES - 1
    if (dir) return Math.round(((dir === 'up' ? note : last - note) * top) / last)
    if (note > 0) at = Math.min(top, Math.max(0, at + Math.floor(random() * 3) - 1))
    return at
  })
}

/** The music of a scene, as its dials make it. */
export function buildStoryPhrase(
  { speed = '', height, length = '', loud = '', dir }: StorySettings,
  degrees: readonly number[],
  seed: number,
): GameSound[] {
  const pool = poolOf(degrees, height)
  const spacing = SPACING_SEC[speed] ?? 0.45
  return wayThrough(pool.length, dir, seededRandom(seed)).map((index, note) => ({
    d: pool[index] ?? 1,
    at: note * spacing,
    dur: spacing * (LENGTH_SHARE[length] ?? 0.7),
    vel: VELOCITY[loud] ?? 80,
  }))
}

/** Whether the music fits the scene. A dial that the scene doesn't name may stand anywhere. */
export function sceneAccepts({ accept }: StoryScene, settings: StorySettings): boolean {
  return Object.entries(accept).every(([dial, values]) =>
    (values as string[]).includes(settings[dial as StoryDial] ?? ''),
  )
}

/** All scenes one after the other, each note tagged with its scene. */
export function joinScenePhrases(phrases: readonly GameSound[][]): GameSound[] {
  let from = 0
  return phrases.flatMap((phrase, scene) => {
    const shifted = phrase.map((sound) => ({ ...sound, at: from + sound.at, tag: scene }))
    from += Math.max(0, ...phrase.map(({ at, dur }) => at + dur)) + SCENE_GAP_SEC
    return shifted
  })
}

/** The film's music: every scene as the child has set it. */
export function soundtrack(
  { scenes, degrees }: StoryGame,
  settings: readonly StorySettings[],
): GameSound[] {
  return joinScenePhrases(
    scenes.map(({ id }, scene) => buildStoryPhrase(settings[scene] ?? {}, degrees, sceneSeed(id))),
  )
}

/** Dials whose music fits the scene. */
export const fittingSettings = ({ accept }: StoryScene, dials: readonly StoryDial[]) =>
  Object.fromEntries(
    dials.map((dial) => [dial, (accept[dial] ?? STORY_DIAL_VALUES[dial])[0]]),
  ) as StorySettings

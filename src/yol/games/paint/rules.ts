import type { GameConfig } from '../../kit'

export type PaintConfig = GameConfig<'paint'>

/** The squares that one stroke covered, both included. */
export interface PaintStroke {
  start: number
  end: number
}

export interface PaintSound {
  start: number
  len: number
}

export type PaintProblem = 'empty' | 'start' | 'few' | 'many' | 'rest' | 'pattern'

/** How far a drag must reach into a square to paint it: a finger that taps rolls a little. */
const REACH = 0.2

/** The squares between two places of the strip, 0 to 1. */
export function strokeCells(from: number, to: number, steps: number): PaintStroke {
  const squareAt = (x: number) => Math.min(steps - 1, Math.max(0, Math.floor(x)))
  const start = squareAt(from * steps + REACH)
  const end = squareAt(to * steps - REACH)
  if (start <= end) return { start, end }
  const under = squareAt(((from + to) / 2) * steps)
  return { start: under, end: under }
}

/** The sounds that the strokes make: a later one paints over what lies under it. */
export function paintedSounds(strokes: readonly PaintStroke[], steps: number): PaintSound[] {
  const strokeOf = Array.from({ length: steps }, (_, square) => {
    const covers = strokes.map(({ start, end }) => start <= square && square <= end)
    return covers.lastIndexOf(true)
  })
  const sounds: PaintSound[] = []
  strokeOf.forEach((stroke, square) => {
    if (stroke < 0) return
    if (stroke === strokeOf[square - 1]) sounds[sounds.length - 1].len += 1
    else sounds.push({ start: square, len: 1 })
  })
  return sounds
}

/** The sounds of the example; one that asks for a rest has it before its last sound. */
export function expectedPaintRuns(pattern: string, hasRest: boolean): PaintSound[] {
  let at = 0
  return [...pattern].map((letter, index) => {
    if (hasRest && index > 0 && index === pattern.length - 1) at += 1
    const sound = { start: at, len: letter === 'l' ? 2 : 1 }
    at += sound.len
    return sound
  })
}

/** Strokes that a child might have painted. */
export function exampleStrokes({ pattern, count = 3, rest = false }: PaintConfig): PaintStroke[] {
  const runs = expectedPaintRuns(pattern ?? 's'.repeat(count), rest)
  return runs.map(({ start, len }) => ({ start, end: start + len - 1 }))
}

/** The first rule that the track breaks; nothing when it is right. */
export function judgePaint(
  sounds: readonly PaintSound[],
  steps: number,
  {
    pattern,
    count = pattern?.length,
    rest,
    startOnOne,
  }: Pick<PaintConfig, 'pattern' | 'count' | 'rest' | 'startOnOne'>,
): PaintProblem | undefined {
  if (sounds.length === 0) return 'empty'
  if (startOnOne && sounds[0].start > 0) return 'start'
  if (count && sounds.length < count) return 'few'
  if (count && sounds.length > count) return 'many'
  if (rest && sounds.reduce((sum, { len }) => sum + len, 0) >= steps) return 'rest'
  if (pattern && sounds.map(({ len }) => (len > 1 ? 'l' : 's')).join('') !== pattern)
    return 'pattern'
  return undefined
}

import { type GameSpec, pickRandom, type Random } from '@tuvo/lessons'

export type EchoConfig = Extract<GameSpec, { kind: 'echo' }>

const startOf = ({ start = 2 }: EchoConfig) => start

/** Draws the stones of the whole game; the home that every round ends on is not among them. */
export function buildEchoSequence(config: EchoConfig, random: Random): number[] {
  const { degrees, rounds, endOn } = config
  const others = degrees.filter((degree) => degree !== endOn)
  const pool = others.length > 0 ? others : degrees
  const count = startOf(config) + rounds - 1 - (endOn ? 1 : 0)
  const sequence: number[] = []
  for (let i = 0; i < count; i++) {
    const last = sequence[i - 1]
    // With two stones, never repeating would make every tune a see-saw.
    const choices = pool.length > 2 ? pool.filter((degree) => degree !== last) : pool
    sequence.push(pickRandom(random, choices))
  }
  return sequence
}

/** What Zunu plays in a round, counted from 0: one stone more each time. */
export function echoRoundSequence(
  sequence: readonly number[],
  config: EchoConfig,
  round: number,
): number[] {
  const count = startOf(config) + round
  const { endOn } = config
  return endOn ? [...sequence.slice(0, count - 1), endOn] : sequence.slice(0, count)
}

/** Judges a touch. The home and the upper home are different answers here. */
export function judgeEchoTap(
  target: readonly number[],
  position: number,
  tapped: number,
): 'wrong' | 'ok' | 'done' {
  if (target[position] !== tapped) return 'wrong'
  return position + 1 >= target.length ? 'done' : 'ok'
}

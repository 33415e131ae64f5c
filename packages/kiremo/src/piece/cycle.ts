import { FULL_CATALOG, type PieceTime, timeOfCycle } from '@tuvo/theory'
import type { Piece } from './types'

function presetOf(cycleId: string): PieceTime {
  const time = timeOfCycle(cycleId)
  // Children start to write in nine steps slowly.
  return cycleId === 'c9' ? { ...time, tempo: { ...time.tempo, bpm: 90 } } : time
}

/** The time that each cycle gives a piece in the editor. */
export const CYCLE_PRESETS: ReadonlyMap<string, PieceTime> = new Map(
  FULL_CATALOG.cycles.map(({ id }) => [id, presetOf(id)]),
)

/** Notes that lie beyond a shorter cycle stay, hidden until a longer one shows them again. */
export function changePieceCycle(piece: Piece, cycleId: string): Piece {
  const preset = CYCLE_PRESETS.get(cycleId) ?? presetOf('c8')
  return { ...piece, time: { ...preset, swing: piece.time.swing } }
}

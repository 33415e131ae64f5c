import { MOOD_POSES, type Mood, POSES, type Pose } from '@tuvo/ui/drawing/zunu'

export interface MoveFrame {
  pose: Pose
  face: Mood
  /** How tall he is: below 1 he crouches, above 1 he stretches. */
  stretch?: number
}

const WALK_FRAMES = 8

/** One of two steps: the feet go apart and together again while one after the other is lifted. */
function walkFrame(index: number): MoveFrame {
  const phase = (index / WALK_FRAMES) * 2 * Math.PI
  const spread = Math.abs(Math.cos(phase))
  const lift = 10 * Math.sin(phase)
  const swing = 20 * Math.cos(phase)
  return {
    face: 'happy',
    stretch: 1 - 0.025 * spread,
    pose: {
      body: 4,
      look: 6,
      legL: 20 * spread,
      legR: -20 * spread,
      stepL: Math.max(0, lift),
      stepR: Math.max(0, -lift),
      armL: 6 + swing,
      armR: -6 + swing,
    },
  }
}

const armsUp = MOOD_POSES.cheer
const lookingRight: Pose = { look: 5 }

/** Zunu's moves, facing right. */
export const moves = {
  idle: [
    { face: 'idle', pose: lookingRight },
    { face: 'idle', pose: { look: 5, armL: 4, armR: -4, head: 2 }, stretch: 1.015 },
  ],
  walk: Array.from({ length: WALK_FRAMES }, (_, index) => walkFrame(index)),
  hop: [
    { face: 'happy', pose: { look: 5, armL: -10, armR: 10 }, stretch: 0.92 },
    { face: 'cheer', pose: { ...armsUp, body: 3 }, stretch: 1.06 },
    { face: 'cheer', pose: { ...armsUp, body: 5, legL: 26, legR: -22, stepL: 8, stepR: 12 } },
    { face: 'cheer', pose: { ...armsUp, armL: 70, armR: -70, body: 3 }, stretch: 1.04 },
    { face: 'happy', pose: { look: 5, armL: 20, armR: -20 }, stretch: 0.93 },
  ],
  happy: [
    { face: 'cheer', pose: { ...armsUp, body: -5, stepR: 6 } },
    { face: 'cheer', pose: armsUp, stretch: 1.04 },
    { face: 'cheer', pose: { ...armsUp, body: 5, stepL: 6 } },
    { face: 'cheer', pose: armsUp, stretch: 0.97 },
  ],
  notyet: [
    { face: 'thinking', pose: { look: -7, head: -5, armL: 6, armR: -6 } },
    { face: 'thinking', pose: { look: 7, head: 5, armL: 6, armR: -6 } },
    { face: 'thinking', pose: { look: -6, head: -3, armL: 4, armR: -4 } },
    { face: 'thinking', pose: MOOD_POSES.thinking },
  ],
  wave: [
    { face: 'happy', pose: { ...POSES.waving, foreR: -44 } },
    { face: 'cheer', pose: { ...POSES.waving, foreR: 0 } },
    { face: 'cheer', pose: { ...POSES.waving, foreR: -44 } },
    { face: 'happy', pose: { ...POSES.waving, armR: -60, foreR: -20 } },
  ],
  press: [
    { face: 'idle', pose: { look: 6, armR: -80, foreR: -20, armL: -4 }, stretch: 1.03 },
    { face: 'happy', pose: { look: 6, body: 6, armR: 24, foreR: 6, armL: 14 }, stretch: 0.93 },
    { face: 'happy', pose: { look: 6, body: 2, armR: -6, armL: 4 } },
  ],
} satisfies Record<string, MoveFrame[]>

export type MoveName = keyof typeof moves

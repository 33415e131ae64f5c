/** Turns in degrees about Zunu's joints, clockwise; all are 0 when he stands. */
export interface Pose {
  /** How far he is off the floor. */
  lift?: number
  body?: number
  head?: number
  /** How far his face turns to the right. */
  look?: number
  armL?: number
  foreL?: number
  armR?: number
  foreR?: number
  legL?: number
  legR?: number
  /** How far a foot is off the floor. */
  stepL?: number
  stepR?: number
  /** The arm that is in front of him. */
  front?: 'L' | 'R'
  isSitting?: boolean
}

const raisedArms: Pose = { armL: 92, foreL: 14, armR: -92, foreR: -14 }

/** What he does. */
export const POSES = {
  standing: {},
  walking: {
    body: 5,
    legL: 20,
    legR: -26,
    stepR: 9,
    armL: 22,
    foreL: -14,
    armR: 14,
    foreR: -16,
    head: 2,
    look: 5,
  },
  hopping: { ...raisedArms, lift: 24, legL: 26, legR: -22, head: 5 },
  waving: { body: -2, armR: -104, foreR: -20, armL: -6, head: 7, look: 2 },
  listening: { body: 3, armR: -34, foreR: -142, front: 'R', armL: -8, head: 9, look: 3 },
  pointing: { body: -4, armR: -62, foreR: -20, armL: -4, head: 6, look: 4 },
  sitting: { lift: -22, armL: -14, armR: 14, head: 4, isSitting: true },
} satisfies Record<string, Pose>

export type PoseName = keyof typeof POSES

/** How his body speaks when he does nothing else. */
export const MOOD_POSES = {
  idle: {},
  happy: { armL: 8, armR: -8, head: 4 },
  cheer: { ...raisedArms, head: 4 },
  playing: {
    body: 4,
    armL: 62,
    foreL: 34,
    armR: -16,
    foreR: -112,
    stepR: 5,
    legR: -10,
    head: -6,
  },
  talking: { armR: -34, foreR: -84, armL: -4, head: -3, look: 2 },
  thinking: { armR: 2, foreR: 158, front: 'R', armL: -6, head: 8, look: 1 },
  sleepy: { body: 1, armL: -12, armR: 12, head: 13 },
} satisfies Record<string, Pose>

export type Mood = keyof typeof MOOD_POSES

const turned = (angle = 0) => -angle

/** The same pose towards the other side. */
export function mirrored(pose: Pose): Pose {
  return {
    lift: pose.lift,
    isSitting: pose.isSitting,
    body: turned(pose.body),
    head: turned(pose.head),
    look: turned(pose.look),
    armL: turned(pose.armR),
    foreL: turned(pose.foreR),
    armR: turned(pose.armL),
    foreR: turned(pose.foreL),
    legL: turned(pose.legR),
    legR: turned(pose.legL),
    stepL: pose.stepR,
    stepR: pose.stepL,
    front: pose.front && (pose.front === 'L' ? 'R' : 'L'),
  }
}

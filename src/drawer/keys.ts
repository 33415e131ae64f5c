/** The entries that belong to a child, or the beginnings of their keys. All others are the device's. */
export const KEPT = {
  progress: 'ravelo.yol.v1',
  rewards: 'ravelo.yol.rewards.v1',
  /** The steps done of a lesson that was begun, by week. */
  steps: 'ravelo.yol.steps.v1.',
  /** The pieces that are written in a lesson, by the steps that go on with one. */
  lessonPiece: 'ravelo.yol.piece.v1.',
  tunes: 'ravelo.yol.tunes.v1',
  /** How hard the pad targets are. */
  padLevel: 'ravelo.yol.adapt.v1',
  stepTimes: 'ravelo.yol.sureler.v1',
  /** The student whose path it is, once the backend has merged it. */
  owner: 'ravelo.yol.owner',
  homeworkDone: 'ravelo.odev.doneq',
  homeworkSeen: 'ravelo.odev.seen',
} as const

/** The settings in the database that belong to a child. All others are the device's. */
export const KEPT_SETTINGS = {
  /** The notebook's marks. */
  stagePlayed: 'stagePlayed',
  /** The level of the dictations. */
  earLadder: 'earLadder',
} as const

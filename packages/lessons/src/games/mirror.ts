/*
 * Defines a game of turning a tune upside down around an axis stone. mirrorTune serves both the
 * check and the way, and gives undefined when a note has no partner.
 */
import * as s from '../schema'
import { byPitch, degree, game, hasRepeats, isWithin, outsideLevel, type Way } from './kit'

const degrees = s.array(degree).min(3).max(6)

const schema = s.strictObject({ kind: s.literal('mirror'), degrees, axis: degree, tune: degrees })
export type MirrorGame = s.infer<typeof schema>

/** The tune upside down: a stone above the axis becomes the one as many stones below it. */
export function mirrorTune({
  degrees,
  axis,
  tune,
}: Omit<MirrorGame, 'kind'>): number[] | undefined {
  const stones = byPitch(degrees)
  // Without this guard a missing stone would have the index -1 and be mirrored to a wrong place.
  if (!isWithin([axis, ...tune], stones)) return undefined
  // With stones 1, 3, 5 and axis 3, the 1 at place 0 goes to 2 × 1 - 0 = 2, which is 5. With axis
  // 1, the 3 goes to place -1 and becomes undefined, so the next line drops the whole tune.
  const mirrored = tune.map((note) => stones[2 * stones.indexOf(axis) - stones.indexOf(note)])
  return mirrored.every(Boolean) ? mirrored : undefined
}

export const mirrorGame = game({
  schema,
  minutes: 3,
  check(game, { allowed, report }) {
    const { degrees, axis, tune } = game
    if (hasRepeats(degrees)) report('mirror degrees tekrarsız olmalı')
    if (outsideLevel([...degrees, axis, ...tune], allowed)) report('mirror derecesi basamakta yok')
    if (!degrees.includes(axis)) report('mirror axis degrees içinde olmalı')
    if (!isWithin(tune, degrees)) report('mirror tune degrees içinde olmalı')
    if (tune.every((note) => note === axis)) report('mirror tune axis dışında bir nota içermeli')
    // An axis or note outside degrees also gives undefined, so this report can follow one of those
    // above.
    if (!mirrorTune(game)) report('mirror aynası degrees dışına taşıyor')
  },
})

export const mirrorWay: Way<typeof mirrorGame> = mirrorTune

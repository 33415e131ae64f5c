/*
 * Defines a game of laying bass stones under a tune and searches for a lane that meets its rules.
 * The schema bounds each field alone; the check compares fields with each other, with the tune and
 * with the allowed degrees. The solver then builds lanes of one cell per slot from the bass
 * degrees and 0.
 */
import * as s from '../schema'
import {
  findList,
  game,
  lastOf,
  lowDegree,
  on,
  outsideLevel,
  soundingNotes,
  totalLength,
  type Way,
} from './kit'

export const layersGame = game({
  schema: s.strictObject({
    kind: s.literal('layers'),
    bass: s.array(lowDegree).min(1).max(5),
    slots: s.int().min(2).max(8),
    count: s.int().min(1).max(8).optional(),
    min: s.int().min(1).max(8).optional(),
    startOn: lowDegree.optional(),
    endOn: lowDegree.optional(),
    beat: on,
  }),
  minutes: 3,
  check({ bass, slots, count, min, startOn, endOn }, { play = [], allowed, report }) {
    // An absent play arrives as an empty list and is reported by this first branch.
    if (soundingNotes(play).length < 2) report('layers için en az 2 çalan notalı play gerekir')
    else if (totalLength(play) % slots !== 0)
      report('layers: play toplam kare sayısı slots ile tam bölünmeli')
    if (outsideLevel(bass, allowed)) report('layers bass derecesi basamakta yok')
    if (!count && !min && !startOn && !endOn)
      report('layers en az bir kural (count, min, startOn, endOn) içermeli')
    if (count && count > slots) report('layers count slots değerini aşıyor')
    if (outsideLevel([startOn, endOn], allowed)) report('layers startOn/endOn basamakta yok')
  },
})

type LayersGame = s.infer<typeof layersGame.schema>

/** A bass stone for every cell, 0 where none lies. */
export function layersSolution({ bass, slots, count, min = 1, startOn, endOn }: LayersGame) {
  return findList([...bass, 0], [slots], (lane) => {
    // A cell of 0 is falsy, so 5, 0, 1 counts as two stones.
    const stones = lane.filter(Boolean).length
    // An end that is not asked for is compared with itself and so always passes.
    const hasEnds = lane[0] === (startOn ?? lane[0]) && lastOf(lane) === (endOn ?? lastOf(lane))
    return hasEnds && stones >= min && stones === (count ?? stones)
  })
}

export const layersWay: Way<typeof layersGame> = layersSolution

import { readFileSync } from 'node:fs'
import { type GameSpec, type LessonPack, packUrl, toDegreeNote, WEEK_COUNT } from '@tuvo/lessons'
import { cycleById } from '@tuvo/theory'
import { expect, test } from 'vitest'
import { exampleBeat, missingInBeat } from './beat/rules'
import { exampleThrow, judgeDieFace } from './dice/rules'
import * as draw from './draw/rules'
import { exampleTunes, judgeFormTrain } from './form/rules'
import { exampleStrokes, judgePaint, paintedSounds } from './paint/rules'
import * as swell from './swell/rules'

const packs = Array.from(
  { length: WEEK_COUNT },
  (_, i): LessonPack => JSON.parse(readFileSync(`public/${packUrl(i + 1)}`, 'utf8')),
)
const groupingOf = ({ cycleId }: LessonPack) => cycleById(cycleId).grouping

/** What a game would say to its own example; nothing where it is right. */
function refusal(game: GameSpec, pack: LessonPack): unknown {
  switch (game.kind) {
    case 'beat': {
      const grouping = groupingOf(pack)
      const starts = grouping.map((_, group) => grouping.slice(0, group).reduce((a, b) => a + b, 0))
      const steps = grouping.reduce((a, b) => a + b, 0)
      return missingInBeat(exampleBeat(game, steps, starts), starts, game)
    }
    case 'dice': {
      const { roll, slots } = exampleThrow(game)
      return roll.find((face) => judgeDieFace(face, slots) !== 'ok')
    }
    case 'draw': {
      const { contour, degrees = [1, 2, 3, 4, 5], endOn } = game
      const endRow = endOn ? degrees.indexOf(endOn) : undefined
      const rules = { contour, rowCount: degrees.length, endRow }
      const trace = draw.traceToColumnRows(draw.exampleLine(rules), 8, degrees.length)
      return trace ? draw.judgeDrawing(trace.rows, rules).problem : 'short'
    }
    case 'form': {
      const written = exampleTunes(game)
      const notesOf = (id: 'A' | 'B' | 'C') =>
        game.wagons.find((wagon) => wagon.id === id)?.play?.map(toDegreeNote) ??
        (written[id] ?? []).map((d) => ({ d, len: 2 }))
      return judgeFormTrain(game.plan ?? ['A', 'B', 'A'], game, notesOf)
    }
    case 'paint': {
      const { steps = 8 } = game
      return judgePaint(paintedSounds(exampleStrokes(game), steps), steps, game)
    }
    case 'swell': {
      const columns = game.shape === 'echo' ? 2 * game.degrees.length : game.degrees.length
      const levels = swell.traceToLevels(swell.exampleLine(game.shape), columns)
      return levels ? swell.judgeSwellShape(levels, game.shape) : 'short'
    }
    default:
      return undefined
  }
}

test('what a game shows to whoever comes back would win it', () => {
  const games = packs.flatMap((pack) =>
    pack.steps.flatMap((step) =>
      step.kind === 'task' && step.game ? [{ pack, game: step.game }] : [],
    ),
  )
  const refused = games.filter(({ game, pack }) => refusal(game, pack) !== undefined)
  expect(refused.map(({ game, pack }) => `${pack.week} ${game.kind}`)).toEqual([])
})

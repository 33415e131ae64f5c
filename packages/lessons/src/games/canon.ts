/*
 * Checks canon games of three tasks and finds a winning tune for the one where the child writes.
 * Making needs no given tune and is checked apart; hearing and fitting share the checks on the
 * tune and then apply their own. The way relies on the same defaults for a missing field as the
 * schema allows.
 */
import * as s from '../schema'
import {
  countUp,
  degreesOf,
  findList,
  type GameStep,
  game,
  hasRepeats,
  isWithin,
  lowDegree,
  outsideLevel,
  soundingNotes,
  type Way,
} from './kit'

const entry = s.int().min(1).max(4)

/**
 * Fields that belong to one task are optional here; the checks below decide which a task needs and
 * which it refuses.
 */
const schema = s.strictObject({
  kind: s.literal('canon'),
  task: s.enum(['hear', 'fit', 'make']),
  offset: entry.optional(),
  ask: s.enum(['second', 'late']).optional(),
  other: entry.optional(),
  offsets: s.array(entry).min(2).max(3).optional(),
  ok: s.array(entry).min(1).max(2).optional(),
  write: s.int().min(3).max(8).optional(),
  degrees: s.array(lowDegree).min(2).max(7).optional(),
  avoid: s.array(s.int().min(1).max(7)).min(1).max(6).optional(),
  follower: s.enum(['low', 'high']).optional(),
})
export type CanonGame = s.infer<typeof schema>

function checkMake(game: CanonGame, { play, allowed, report }: GameStep) {
  const { write, degrees, offset, ask, other, offsets, ok } = game
  // The chain stops at its first problem, so the later conditions can rely on all three fields
  // being present. The schema starts them above 0, so a falsy value means a missing one.
  if (!write || !degrees || !offset) report('canon make için write, degrees ve offset gerekir')
  else if (outsideLevel(degrees, allowed) || hasRepeats(degrees))
    report('canon degrees basamakta, tekrarsız olmalı')
  else if (offset >= write) report('canon offset write değerinden küçük olmalı')
  if (play || ask || other || offsets || ok)
    report('canon make adımında play, ask, other, offsets, ok olmaz')
}

function checkHear({ ask, offset, other, offsets, ok }: CanonGame, { report }: GameStep) {
  if (!ask) report('canon hear için ask gerekir')
  if (!offset) report('canon hear için offset gerekir')
  // A late entry is told apart from another one, so the two must differ: offset 1 with other 2
  // passes.
  if (ask === 'late' && (!other || other === offset))
    report('canon hear late: other, offset değerinden farklı olmalı')
  if (ask === 'second' && other) report('canon other yalnız ask "late" ile')
  if (offsets || ok) report('canon hear adımında offsets ve ok olmaz')
}

function checkFit({ ask, offset, other, offsets, ok }: CanonGame, { report }: GameStep) {
  // At least one offer must be wrong: offsets [1, 2] allow ok [1] but not [1, 2].
  if (!offsets || !ok) report('canon fit için offsets ve ok gerekir')
  else if (hasRepeats(offsets)) report('canon offsets tekrarsız olmalı')
  else if (!isWithin(ok, offsets)) report('canon ok, offsets içinde olmalı')
  else if (ok.length >= offsets.length) report('canon fit: en az bir seçenek yanlış olmalı')
  if (offset || ask || other) report('canon fit adımında offset, ask, other olmaz')
}

function check(game: CanonGame, step: GameStep) {
  // Returns early because this task refuses a given tune, which everything below is about.
  if (game.task === 'make') return checkMake(game, step)
  const { play = [], allowed, report } = step
  const { offset = 0, other = 0, offsets = [] } = game
  const sounding = soundingNotes(play)
  if (sounding.length < 3) report('canon için en az 3 çalan notalı play gerekir')
  if (game.write || game.degrees || game.avoid)
    report('canon write, degrees, avoid yalnız make ile')
  if (game.task === 'hear') checkHear(game, step)
  else checkFit(game, step)
  // Without sounding notes this is skipped, as the missing tune is already reported. The limit
  // counts all entries of the tune: in one of four, 3 passes and 4 does not.
  if (offset && sounding.length > 0 && offset >= play.length)
    report('canon offset nota sayısından küçük olmalı')
  if (other && other >= play.length) report('canon other nota sayısından küçük olmalı')
  if (offsets.some((entry) => entry >= play.length))
    report('canon offsets nota sayısından küçük olmalı')
  if (outsideLevel(degreesOf(sounding), allowed)) report('canon ezgi notası basamakta yok')
}

export const canonGame = game({ schema, minutes: 3, check })

/** Two stones that may sound together, in turn: so the voices never clash, however far apart. */
export const canonWay: Way<typeof canonGame> = (game) => {
  const { task, write = 0, degrees = [], avoid = [1, 6] } = game
  if (task !== 'make') return 'by ear'
  // The schema keeps 0 out of avoid, so both voices on one stone never count as a clash.
  const pair = findList(degrees, [2], ([a, b]) => a !== b && !avoid.includes(Math.abs(a - b)))
  // The pair [1, 3] with write 4 gives 3, 1, 3, 1. Without a pair the result is undefined.
  return pair && countUp(1, write).map((note) => pair[note % 2])
}

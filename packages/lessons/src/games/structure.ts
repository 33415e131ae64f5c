/*
 * Validates steps of the kinds layers, form, mode, beat and stage. For each kind a strict schema
 * bounds the fields one by one and rejects unknown ones, and a check of the same name in
 * structureFamily handles the rules that span fields or depend on the step's play and allowed
 * degrees. One step can give several findings, as a broken rule seldom ends a check. The bounds
 * matter to the checks: numbers such as count, min and write start at 1 or more, which lets a
 * plain truth test stand for presence.
 */
import * as z from '../schema'
import {
  checkEach,
  degree,
  degreesOf,
  gameFamily,
  hasModeDegree,
  hasRepeats,
  lowDegree,
  on,
  outsideLevel,
  playNote,
  type Report,
  refusePlay,
  soundingNotes,
  totalLength,
} from './kit'

export const FORM_WAGON_IDS = ['A', 'B', 'C'] as const
export const BEAT_VOICES = ['kick', 'clap', 'shaker'] as const

const wagonId = z.enum(FORM_WAGON_IDS)
const beatVoice = z.enum(BEAT_VOICES)
/**
 * Shared by rule.min and rule.max, so each is held to 2 to 6 here, while the two are compared with
 * each other in the form check.
 */
const trainLength = z.int().min(2).max(6).optional()

const layers = z.strictObject({
  kind: z.literal('layers'),
  bass: z.array(lowDegree).min(1).max(5),
  slots: z.int().min(2).max(8),
  count: z.int().min(1).max(8).optional(),
  min: z.int().min(1).max(8).optional(),
  startOn: lowDegree.optional(),
  endOn: lowDegree.optional(),
  beat: on,
})

const form = z.strictObject({
  kind: z.literal('form'),
  wagons: z
    .array(
      z.strictObject({
        id: wagonId,
        play: z.array(playNote).min(1).max(8).optional(),
        write: z.int().min(2).max(8).optional(),
      }),
    )
    .min(2)
    .max(3),
  degrees: z.array(degree).min(2).max(8).optional(),
  plan: z.array(wagonId).min(2).max(6).optional(),
  rule: z
    .strictObject({
      first: wagonId.optional(),
      last: wagonId.optional(),
      min: trainLength,
      max: trainLength,
      distinct: z.int().min(2).max(3).optional(),
    })
    .optional(),
})

const modeRound = z.strictObject({
  tune: z.array(playNote).min(3).max(16),
  pace: z.enum(['slow', 'fast']).optional(),
  apart: on,
  own: on,
})

const mode = z.strictObject({
  kind: z.literal('mode'),
  task: z.enum(['ear', 'turn']),
  write: z.int().min(4).max(8).optional(),
  levels: z.array(modeRound).min(1).max(6).optional(),
})

const beat = z.strictObject({
  kind: z.literal('beat'),
  rows: z.array(beatVoice).min(2).max(3),
  groupStart: on,
  count: z.strictObject({ row: beatVoice, n: z.int().min(1).max(16) }).optional(),
  rest: z.array(z.int().min(0).max(15)).min(1).max(8).optional(),
  min: z.int().min(1).max(32).optional(),
})

const stage = z.strictObject({
  kind: z.literal('stage'),
  count: z.int().min(1).max(4),
  beat: on,
  fromLesson: on,
  order: z.literal('saved').optional(),
})

type ModeGame = z.infer<typeof mode>
type ModeRound = z.infer<typeof modeRound>

/**
 * Judges one round of a mode step; the task comes from the step, since own belongs to turn while
 * pace and apart belong to ear.
 */
function checkModeRound(
  round: ModeRound,
  task: ModeGame['task'],
  allowed: number[],
  report: Report,
): void {
  const degrees = degreesOf(round.tune)
  if (!hasModeDegree(degrees)) report('ezgi 3, 6 ya da 7 içermeli')
  if (outsideLevel(degrees, allowed)) report('ezgi derecesi basamakta yok')
  if (task === 'ear' && round.own) report('own yalnız turn ile')
  if (task === 'turn' && (round.pace || round.apart)) report('pace ve apart yalnız ear ile')
}

export const structureFamily = gameFamily([layers, form, mode, beat, stage], {
  layers({ bass, slots, count, min, startOn, endOn }, { play = [], allowed, report }) {
    // Rests do not count here. The total length is tested only once there are two sounding notes,
    // and a missing play counts as an empty one, so it gets this finding alone of the two.
    if (soundingNotes(play).length < 2) report('layers için en az 2 çalan notalı play gerekir')
    else if (totalLength(play) % slots !== 0)
      report('layers: play toplam kare sayısı slots ile tam bölünmeli')
    if (outsideLevel(bass, allowed)) report('layers bass derecesi basamakta yok')
    if (!count && !min && !startOn && !endOn)
      report('layers en az bir kural (count, min, startOn, endOn) içermeli')
    if (count && count > slots) report('layers count slots değerini aşıyor')
    if (outsideLevel([startOn, endOn], allowed)) report('layers startOn/endOn basamakta yok')
  },

  form({ wagons, degrees = [], plan, rule }, { allowed, report }) {
    const ids = wagons.map((wagon) => wagon.id)
    if (hasRepeats(ids)) report('form vagon kimlikleri tekrarsız olmalı')
    // Equal truth values mean that a wagon has both or neither, and either case is refused.
    if (wagons.some((wagon) => Boolean(wagon.play) === Boolean(wagon.write)))
      report('form vagonunda play ya da write (yalnız biri) olmalı')
    if (Boolean(plan) === Boolean(rule)) report('form için plan ya da rule (yalnız biri) gerekir')
    // A train without a rule for its ends still counts as one from A to A.
    const named = [...(plan ?? []), rule?.first ?? 'A', rule?.last ?? 'A']
    if (named.some((id) => !ids.includes(id))) report('form planı/kuralı olmayan bir vagonu anıyor')
    // Both bounds must be present to clash; one alone leaves the other end open.
    if (rule?.min && rule.max && rule.min > rule.max)
      report('form rule.min, rule.max değerini aşıyor')
    // The degrees matter to wagons that are written, so without one they are not checked.
    if (wagons.some((wagon) => wagon.write) && outsideLevel(degrees, allowed))
      report('form degrees basamakta yok')
    const notes = wagons.flatMap((wagon) => wagon.play ?? [])
    if (outsideLevel(degreesOf(notes), allowed)) report('form vagon notası basamakta yok')
  },

  mode({ task, write, levels }, { play, allowed, report }) {
    if (levels) {
      if (play || write) report('turlu mode adımında play ya da write olmaz')
      // The inner report hides the outer one and puts the round in front of each message, as in
      // "mode tur 1".
      checkEach(levels, 'mode tur', report, (round, report) =>
        checkModeRound(round, task, allowed, report),
      )
      return
    }
    if (write && task !== 'turn') report('mode write yalnız task "turn" ile')
    // A tune still to be written has no play to inspect, so the checks below do not apply.
    if (write) return
    if (!play) report('mode için play (ya da write) gerekir')
    else if (!hasModeDegree(degreesOf(play)))
      report('mode ezgisi 3, 6 ya da 7. dereceyi içermeli (yoksa iki ses aynı)')
  },

  beat({ rows, groupStart, count, rest, min }, { report }) {
    if (!groupStart && !count && !rest && !min)
      report('beat en az bir kural (groupStart, count, rest, min) içermeli')
    if (count && !rows.includes(count.row)) report('beat count.row rows içinde olmalı')
    if (hasRepeats(rows)) report('beat rows tekrarsız olmalı')
  },

  stage(game, step) {
    // stageGame in stage.ts holds the same two rules, so a change made only here leaves the two
    // apart.
    if (step.play) refusePlay(game, step)
    else if (game.order && !game.fromLesson) step.report('stage order yalnız fromLesson ile')
  },
})

export const { includes: isStructureGame, check: checkStructureGame } = structureFamily

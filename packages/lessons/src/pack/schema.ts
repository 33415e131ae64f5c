import {
  type DictationSet,
  dictationSetSchema,
  type KiremoFile,
  parseKiremoJson,
  wordIssue,
} from '@tuvo/kiremo'
import { LEVEL_IDS } from '@tuvo/theory'
import { type GameKind, gameSpecSchema } from '../games'
import { degree, on, playNote } from '../games/kit'
import * as s from '../schema'
import { packCheckSchema } from './check'

const text = s.trimmed().min(1)
export const localizedTextSchema = s.object({ tr: text, en: text })
const hint = s.object({ tr: text.max(60), en: text.max(60) })
const id = s.string().min(1)

/** A text in both languages of the interface. */
export type LocalizedText = s.infer<typeof localizedTextSchema>

const timing = {
  minutes: s.int().min(1).max(15).optional(),
  olcum: s.number().min(0.1).max(15).optional(),
}

const taskStep = s.object({
  ...timing,
  kind: s.literal('task'),
  homework: on,
  text: localizedTextSchema,
  sections: s.array(s.string()).optional(),
  tool: s.enum(['listen', 'pad', 'grid', 'dizek', 'dictation', 'body', 'class', 'game']).optional(),
  play: s.array(playNote).min(1).max(32).optional(),
  target: s.array(degree).min(1).max(16).optional(),
  hint: hint.optional(),
  ask: s.enum(['home', 'qa', 'updown', 'stepleap', 'choice']).optional(),
  options: s.array(localizedTextSchema).min(2).max(3).optional(),
  answer: s.int().min(0).max(2).optional(),
  check: packCheckSchema.optional(),
  icon: s.trimmed().min(1).max(16).optional(),
  game: gameSpecSchema.optional(),
  sesAdim: s.int().min(1).max(99).optional(),
  ses: s.literal(false).optional(),
})

function pieceFileFault(file: unknown): string | undefined {
  try {
    const read = parseKiremoJson(JSON.stringify(file))
    return read.ok ? undefined : read.error.message
  } catch {
    // Not every engine can write a value as a text that is nested too deeply for the reader.
    return '*: çok iç içe'
  }
}

/** Piece files and dictation sets have readers of their own. */
export const pieceFileSchema = new s.Schema((file, issues) => {
  const fault = pieceFileFault(file)
  if (fault) issues.push({ path: [], message: `example.file geçersiz: ${fault}` })
  return file as KiremoFile
})

export const questionSetSchema = new s.Schema((set, issues) => {
  const read = dictationSetSchema.safeParse(set, { error: wordIssue })
  for (const { path, message } of read.error?.issues ?? [])
    issues.push({ path: path.map(String), message })
  return read.data as DictationSet
})

const exampleStep = s.object({
  ...timing,
  kind: s.literal('example'),
  file: pieceFileSchema,
  until: s.literal('end').optional(),
})

const homeGameStep = s.object({
  ...timing,
  kind: s.literal('home_game'),
  rounds: s.int().min(1).max(10),
})

const dictationSetStep = s.object({
  ...timing,
  kind: s.literal('dictation_set'),
  set: questionSetSchema,
})

export const packStepSchema = s.discriminatedUnion('kind', [
  taskStep,
  exampleStep,
  homeGameStep,
  dictationSetStep,
])

export type TaskStep = s.infer<typeof taskStep>
export type PackStep = s.infer<typeof packStepSchema>

type Tool = NonNullable<TaskStep['tool']>
/** The word that tells what a child does in a step: its tool, its game, or just reading. */
export type StepKind = Exclude<PackStep['kind'], 'task'> | Exclude<Tool, 'game'> | GameKind | 'read'

export const packFields = s.object({
  v: s.literal(1),
  course: id,
  week: s.int().min(1).max(32),
  title: localizedTextSchema,
  goal: localizedTextSchema.optional(),
  learned: localizedTextSchema.optional(),
  level: s.enum(LEVEL_IDS),
  scaleId: id,
  cycleId: id,
  tempo: s.number().refine((tempo) => tempo > 0, 'sıfırdan büyük olmalı'),
  sure: s.literal('olculu').optional(),
  hatirla: s.literal('ders').optional(),
  steps: s.array(packStepSchema).max(32),
})

/** One week of the course. */
export type LessonPack = s.infer<typeof packFields>

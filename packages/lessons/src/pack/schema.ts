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
import * as z from '../schema'
import { packCheckSchema } from './check'
import { refineLessonPack } from './refine'

const text = z.trimmed().min(1)
export const localizedTextSchema = z.object({ tr: text, en: text })
const hint = z.object({ tr: text.max(60), en: text.max(60) })
const id = z.string().min(1)

/** A text in both languages of the interface. */
export type LocalizedText = z.infer<typeof localizedTextSchema>

const timing = {
  minutes: z.int().min(1).max(15).optional(),
  olcum: z.number().min(0.1).max(15).optional(),
}

const taskStep = z.object({
  ...timing,
  kind: z.literal('task'),
  homework: on,
  text: localizedTextSchema,
  sections: z.array(z.string()).optional(),
  tool: z.enum(['listen', 'pad', 'grid', 'dizek', 'dictation', 'body', 'class', 'game']).optional(),
  play: z.array(playNote).min(1).max(32).optional(),
  target: z.array(degree).min(1).max(16).optional(),
  hint: hint.optional(),
  ask: z.enum(['home', 'qa', 'updown', 'stepleap', 'choice']).optional(),
  options: z.array(localizedTextSchema).min(2).max(3).optional(),
  answer: z.int().min(0).max(2).optional(),
  check: packCheckSchema.optional(),
  icon: z.trimmed().min(1).max(16).optional(),
  game: gameSpecSchema.optional(),
  sesAdim: z.int().min(1).max(99).optional(),
  ses: z.literal(false).optional(),
})

function pieceFileFault(file: unknown): string | undefined {
  try {
    const read = parseKiremoJson(JSON.stringify(file))
    return read.ok ? undefined : read.error.message
  } catch {
    // What is nested too deeply can be read from a text, but not written to one.
    return 'çok derin iç içe'
  }
}

/** Piece files and dictation sets have readers of their own. */
export const pieceFileSchema = new z.Schema((file, issues) => {
  const fault = pieceFileFault(file)
  if (fault) issues.push({ path: [], message: `example.file geçersiz: ${fault}` })
  return file as KiremoFile
})

export const questionSetSchema = new z.Schema((set, issues) => {
  const read = dictationSetSchema.safeParse(set, { error: wordIssue })
  for (const { path, message } of read.error?.issues ?? [])
    issues.push({ path: path.map(String), message })
  return read.data as DictationSet
})

const exampleStep = z.object({
  ...timing,
  kind: z.literal('example'),
  file: pieceFileSchema,
  until: z.literal('end').optional(),
})

const homeGameStep = z.object({
  ...timing,
  kind: z.literal('home_game'),
  rounds: z.int().min(1).max(10),
})

const dictationSetStep = z.object({
  ...timing,
  kind: z.literal('dictation_set'),
  set: questionSetSchema,
})

export const packStepSchema = z.discriminatedUnion('kind', [
  taskStep,
  exampleStep,
  homeGameStep,
  dictationSetStep,
])

export type TaskStep = z.infer<typeof taskStep>
export type PackStep = z.infer<typeof packStepSchema>

type Tool = NonNullable<TaskStep['tool']>
/** The word that tells what a child does in a step: its tool, its game, or just reading. */
export type StepKind = Exclude<PackStep['kind'], 'task'> | Exclude<Tool, 'game'> | GameKind | 'read'

const packFields = z.object({
  v: z.literal(1),
  course: id,
  week: z.int().min(1).max(32),
  title: localizedTextSchema,
  goal: localizedTextSchema.optional(),
  learned: localizedTextSchema.optional(),
  level: z.enum(LEVEL_IDS),
  scaleId: id,
  cycleId: id,
  tempo: z.number().refine((tempo) => tempo > 0, 'sıfırdan büyük olmalı'),
  sure: z.literal('olculu').optional(),
  hatirla: z.literal('ders').optional(),
  steps: z.array(packStepSchema).max(32),
})

/** One week of the course. */
export type LessonPack = z.infer<typeof packFields>

/** The rules run on sound fields only, so none of them ever meets a value out of bounds. */
export const lessonPackSchema = packFields.check(refineLessonPack)

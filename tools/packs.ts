// Checks the lesson packs of the course and prints what an author has to mend, a line for each.
import { readFileSync } from 'node:fs'
import {
  COURSE_ID,
  type Issue,
  type LessonPack,
  lessonPackSchema,
  packUrl,
  WEEK_COUNT,
} from '@tuvo/lessons'
import { gamesToMend } from '@tuvo/lessons/solve'
import { readNotes, type SpeechState, speechOf, stateOf } from './speeches'

function readJson(path: string): { value: unknown } | { fault: string } {
  try {
    return { value: JSON.parse(readFileSync(path, 'utf8')) }
  } catch (error) {
    const isMissing = error instanceof Error && 'code' in error && error.code === 'ENOENT'
    return { fault: isMissing ? 'dosya yok' : `JSON okunamadı (${error})` }
  }
}

/** Authors count steps from 1, as the lesson does. */
function placeOf([first, second, ...rest]: Issue['path']): string {
  if (first === 'steps' && typeof second === 'number')
    return [`${second + 1}. adım`, ...(rest.length > 0 ? [rest.join('.')] : [])].join(', ')
  return [first, second, ...rest].filter((key) => key !== undefined).join('.')
}

const speechFaults: Record<SpeechState, string | undefined> = {
  missing: 'ses dosyası yok: npm run narration',
  recording: 'yeni kaydın metni yazılmamış: npm run narration',
  changed: 'metin, sesinden sonra değişmiş: npm run narration',
  'changed recording': 'metin, kaydından sonra değişmiş: yeniden kaydet ya da sil',
  spoken: undefined,
}
const notes = readNotes()

/** The steps that Zunu could not speak, or in whose place he would say something else. */
function unspokenSteps(pack: LessonPack): string[] {
  const speeches = pack.steps.map((_, position) => speechOf(pack, position))
  return speeches.flatMap((speech, i) => {
    if (!speech) return []
    const place = `${pack.week}. hafta, ${i + 1}. adım`
    const first = speeches.findIndex((other) => other?.file === speech.file)
    if (first < i) return [`${place}: ${first + 1}. adımın sesAdim numarasını taşıyor`]
    const fault = speechFaults[stateOf(speech, notes)]
    return fault ? [`${place}: ${fault} (${speech.file})`] : []
  })
}

function faultsOf(week: number): string[] {
  const place = `${week}. hafta`
  const file = readJson(`public/${packUrl(week)}`)
  if ('fault' in file) return [`${place}: ${file.fault}`]
  const parsed = lessonPackSchema.safeParse(file.value)
  if (!parsed.success)
    return parsed.error.issues.map(({ path, message }) => `${place}, ${placeOf(path)}: ${message}`)
  const pack = parsed.data
  return [
    ...(pack.week === week ? [] : [`${place}, week: ${week} olmalı`]),
    ...(pack.course === COURSE_ID ? [] : [`${place}, course: ${COURSE_ID} olmalı`]),
    ...gamesToMend(pack),
    ...unspokenSteps(pack),
  ]
}

const faults = Array.from({ length: WEEK_COUNT }, (_, i) => faultsOf(i + 1)).flat()
console.log(faults.length > 0 ? faults.join('\n') : `${WEEK_COUNT} ders paketi sağlam.`)
if (faults.length > 0) process.exitCode = 1

// Checks the lesson packs of the course and prints what an author has to mend, a line for each.
import { existsSync, readFileSync } from 'node:fs'
import {
  COURSE_ID,
  type Issue,
  type LessonPack,
  lessonPackSchema,
  packUrl,
  WEEK_COUNT,
} from '@tuvo/lessons'
import { gamesToMend } from '@tuvo/lessons/solve'
import { stepNarrationUrl } from '../src/yol/kit/steps'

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

/** The steps that Zunu could not speak, or in whose place he would speak another one. */
function unspokenSteps({ week, steps }: LessonPack): string[] {
  const urls = steps.map((step, i) => stepNarrationUrl(week, step, i))
  return urls.flatMap((url, i) => {
    if (!url) return []
    const place = `${week}. hafta, ${i + 1}. adım`
    const first = urls.indexOf(url)
    if (first < i) return [`${place}: ${first + 1}. adımın sesAdim numarasını taşıyor`]
    return existsSync(`public/${url}`) ? [] : [`${place}: ses dosyası yok (public/${url})`]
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

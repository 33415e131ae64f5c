import { readFileSync } from 'node:fs'
import { type LessonPack, packUrl, WEEK_COUNT } from '@tuvo/lessons'
import { expect, test } from 'vitest'
import { greeting, readNotes, speechOf, speechState, stateOf } from './speeches'

const spoken = { text: 'Dinle.', sound: 'a' }
const recorded = { ...spoken, isRecording: true as const }

test.each([
  ['missing', 'Dinle.', undefined, spoken],
  ['spoken', 'Dinle.', 'a', spoken],
  ['changed', 'Dinle!', 'a', spoken],
  ['recording', 'Dinle!', 'b', spoken],
  ['recording', 'Dinle.', 'a', undefined],
  ['spoken', 'Dinle.', 'a', recorded],
  ['changed recording', 'Dinle!', 'a', recorded],
])('%s: the text %s with the sound %s', (state, text, sound, note) => {
  expect(speechState(text, sound, note)).toBe(state)
})

test('every sound of the course says what its step says now', () => {
  const notes = readNotes()
  const course = Array.from({ length: WEEK_COUNT }, (_, i) => {
    const pack: LessonPack = JSON.parse(readFileSync(`public/${packUrl(i + 1)}`, 'utf8'))
    return pack.steps.flatMap((_, position) => speechOf(pack, position) ?? [])
  })
  const speeches = [greeting, ...course.flat()]
  expect(speeches.length).toBeGreaterThan(WEEK_COUNT)
  expect(speeches.filter((speech) => stateOf(speech, notes) !== 'spoken')).toEqual([])
})

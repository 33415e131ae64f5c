import { expect, test } from 'vitest'
import { buildStoryPhrase, joinScenePhrases, type StorySettings, sceneAccepts } from './rules'

const degreesOf = (settings: StorySettings, degrees: number[]) =>
  buildStoryPhrase(settings, degrees, 7).map(({ d = 0 }) => d)

test.each([
  [{ dir: 'up' }, [1, 3, 5, 6], [1, 3, 3, 5, 5, 6]],
  [{ dir: 'down' }, [6, 1, 5, 3], [6, 5, 5, 3, 3, 1]],
  [{ dir: 'up', height: 'low' }, [1, 2, 3, 4, 5], [1, 1, 2, 2, 3, 3]],
  [{ dir: 'up', height: 'high' }, [1, 2, 3, 4, 5], [3, 3, 4, 4, 5, 5]],
])('%j over %j plays %j', (settings, degrees, expected) => {
  expect(degreesOf(settings, degrees)).toEqual(expected)
})

test('without a direction the tune walks by steps, and is the same every time', () => {
  const walk = degreesOf({}, [1, 2, 3, 4, 5])
  expect(walk).toEqual(degreesOf({}, [1, 2, 3, 4, 5]))
  expect(walk.slice(1).every((degree, i) => Math.abs(degree - walk[i]) <= 1)).toBe(true)
})

test('speed, length and loudness shape every note', () => {
  const phrase = buildStoryPhrase({ speed: 'fast', length: 'short', loud: 'soft' }, [1, 2], 1)
  expect(phrase[5].at).toBeCloseTo(1.3)
  expect(phrase[5].dur).toBeCloseTo(0.078)
  expect(phrase[5].vel).toBe(45)
})

test('a scene looks only at the dials it names', () => {
  const running = { id: 'running' as const, accept: { speed: ['fast' as const] } }
  expect(sceneAccepts(running, { speed: 'fast', height: 'low' })).toBe(true)
  expect(sceneAccepts(running, { speed: 'slow' })).toBe(false)
  expect(sceneAccepts(running, { height: 'low' })).toBe(false)
})

test('the soundtrack leaves a breath between two scenes', () => {
  const phrases = [2, 1.5, 3].map((dur) => [{ d: 1, at: 0, dur }])
  expect(joinScenePhrases(phrases)).toEqual([
    { d: 1, at: 0, dur: 2, tag: 0 },
    { d: 1, at: 2.6, dur: 1.5, tag: 1 },
    { d: 1, at: 4.7, dur: 3, tag: 2 },
  ])
})

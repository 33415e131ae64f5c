import { expect, test } from 'vitest'
import { checkProgramme, type ProgrammeEntry, programmeSounds, settingKey } from './rules'

/** "fs" is fast and soft, "sl" slow and loud, "m-" medium and not set yet. */
const concert = (...settings: string[]): ProgrammeEntry[] =>
  settings.map(([speed, loud], index) => ({
    id: `${index}`,
    speed: ({ s: 'slow', m: 'mid', f: 'fast' } as const)[speed],
    loud: ({ s: 'soft', l: 'loud' } as const)[loud],
  }))

test.each([
  ['too few pieces', {}, ['ms', 'ms'], 'count'],
  ['as many as the level asks for', { count: 2 }, ['ms', 'ms'], undefined],
  ['a piece without loudness', { count: 2, endLoud: true }, ['m-', 'ml'], 'unset'],
  ['fast pieces apart', { noFastPair: true }, ['fs', 'ss', 'fs'], undefined],
  ['fast pieces side by side', { noFastPair: true }, ['ss', 'fs', 'fs'], 'fastPair'],
  ['a loud start', { startQuiet: true, endLoud: true }, ['ml', 'ms', 'ms'], 'startQuiet'],
  ['a quiet end', { startQuiet: true, endLoud: true }, ['ms', 'ms', 'ms'], 'endLoud'],
] as const)('%s', (_, level, settings, problem) => {
  expect(checkProgramme(concert(...settings), level)).toBe(problem)
})

test('a piece sounds at its own speed and loudness', () => {
  const [slow] = concert('ss')
  const notes = programmeSounds([1, 2, 3, 4, 5, 6, 7, 8], slow, 0.25)
  expect(notes[7]).toEqual({ d: 8, at: expect.closeTo(5.95), dur: expect.closeTo(0.765), vel: 40 })
  const [fast] = concert('fl')
  expect(programmeSounds([1, 2], fast, 0.1)[1]).toMatchObject({
    at: expect.closeTo(0.18),
    vel: 118,
  })
})

test('each setting of a piece has a key of its own', () => {
  expect(concert('fl', '--').map(settingKey)).toEqual(['fast:loud', '-:-'])
})

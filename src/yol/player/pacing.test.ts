import type { StepKind } from '@tuvo/lessons'
import { describe, expect, it, test } from 'vitest'
import {
  autoAdvanceState,
  autoPlayDelayMs,
  idleHelpArmed,
  idleHelpDelayMs,
  idleHelpTextKey,
  NO_HELP,
  nextIdleHelp,
  parseIdleMs,
  readingTimeMs,
  readStepDoneDelayMs,
  stepReplaysItself,
} from './pacing'

const pace = {
  enabled: true,
  manualMode: false,
  started: true,
  finished: false,
  halted: false,
  review: false,
  isDone: false,
  narrating: false,
}

/** Each of these alone keeps the player from doing anything by itself. */
const stops = [
  { enabled: false },
  { manualMode: true },
  { started: false },
  { finished: true },
  { review: true },
]

test('a text stays as long as it takes to read, within bounds', () => {
  expect([30, 100, 300].map((length) => readingTimeMs('a'.repeat(length)))).toEqual([
    3000, 6000, 12_000,
  ])
})

test('a step to read is done when it was heard, or when there was time to read it', () => {
  const step = { needsActivity: false, isDone: false, narrating: false, heard: false, text: 'Oku' }
  expect(readStepDoneDelayMs(step)).toBe(3000)
  expect(readStepDoneDelayMs({ ...step, heard: true })).toBe(0)
  for (const change of [{ needsActivity: true }, { isDone: true }, { narrating: true }])
    expect(readStepDoneDelayMs({ ...step, ...change })).toBeUndefined()
})

describe('an example', () => {
  const step = {
    ...pace,
    kind: 'listen' as StepKind,
    hasPlay: true,
    hasTarget: false,
    heard: true,
    text: '',
  }

  it('plays by itself after its narration, or after the time to read', () => {
    expect(autoPlayDelayMs(step)).toBe(600)
    expect(autoPlayDelayMs({ ...step, heard: false, text: 'a'.repeat(100) })).toBe(6000)
    expect(autoPlayDelayMs({ ...step, kind: 'pad', hasTarget: true })).toBe(600)
    expect(autoPlayDelayMs({ ...step, kind: 'maze' })).toBe(600)
    expect(autoPlayDelayMs({ ...step, halted: true })).toBe(600)
  })

  it.each([
    ...stops,
    { kind: 'pad' as const },
    { kind: 'draw' as const },
    { hasPlay: false },
    { isDone: true },
    { narrating: true },
  ])('waits for a tap with %o', (change) =>
    expect(autoPlayDelayMs({ ...step, ...change })).toBeUndefined(),
  )
})

describe('the way to the next step', () => {
  it('opens when the step is done and nobody speaks', () => {
    expect(autoAdvanceState(pace)).toBe('wait')
    expect(autoAdvanceState({ ...pace, isDone: true, narrating: true })).toBe('wait')
    expect(autoAdvanceState({ ...pace, isDone: true })).toBe('advance')
  })

  it.each([...stops, { halted: true }])('is the child’s own with %o', (change) =>
    expect(autoAdvanceState({ ...pace, isDone: true, ...change })).toBe('off'),
  )
})

describe('help for a child who does nothing', () => {
  const idle = {
    started: true,
    finished: false,
    hwMode: false,
    needsActivity: true,
    isDone: false,
    narrating: false,
    melodyPlaying: false,
  }

  it('comes in three stages, and starts over when the child does something', () => {
    const isArmed = idleHelpArmed(idle)
    let help = NO_HELP
    const stages = []
    while (idleHelpDelayMs(isArmed, help.stage, 15_000)) {
      help = nextIdleHelp(help, 'timeout')
      stages.push(idleHelpTextKey(help.stage, true))
    }
    expect(stages).toEqual(['ek.help.hintWith', 'ek.help.again', 'ek.help.together'])
    expect(nextIdleHelp(help, 'activity')).toEqual({ stage: 0, tick: 1 })
    expect(idleHelpTextKey(1, false)).toBe('ek.help.generic')
    expect(idleHelpTextKey(0, true)).toBeUndefined()
  })

  it.each([
    { started: false },
    { finished: true },
    { hwMode: true },
    { needsActivity: false },
    { isDone: true },
    { narrating: true },
    { melodyPlaying: true },
  ])('waits with %o', (change) => expect(idleHelpArmed({ ...idle, ...change })).toBe(false))

  it('repeats the narration only where the step has no tune to repeat', () => {
    expect(stepReplaysItself('echo', true)).toBe(true)
    expect(stepReplaysItself('grid', false)).toBe(false)
    expect(stepReplaysItself('maze', true)).toBe(false)
  })

  it.each([
    [null, 15_000],
    ['100', 100],
    ['99', 15_000],
    ['15001', 15_000],
    ['1e4', 15_000],
    ['12.5', 15_000],
  ])('comes for a stored delay of %s after %i ms', (stored, idleMs) =>
    expect(parseIdleMs(stored)).toBe(idleMs),
  )
})

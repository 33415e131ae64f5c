import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { COURSE_ID } from '../course'
import { lessonPackSchema } from '../pack'
import { gamesToMend } from '.'

/** A week that keeps every rule and holds this one game. */
function weekWith(game: object, { play, ...fields }: { play?: number[]; level?: string } = {}) {
  const text = { tr: 'Oyna', en: 'Play' }
  return lessonPackSchema.safeParse({
    v: 1,
    course: COURSE_ID,
    week: 1,
    title: text,
    level: 'ravelo',
    scaleId: 'major',
    cycleId: 'c16',
    tempo: 80,
    steps: [{ kind: 'task', text, tool: 'game', play, game }],
    ...fields,
  })
}

function mendingOf(game: object, fields?: Parameters<typeof weekWith>[1]) {
  const week = weekWith(game, fields)
  if (!week.success) throw new Error(JSON.stringify(week.error.issues))
  return gamesToMend(week.data)
}

const tune = [1, 2, 3, 5]
const layers = { kind: 'layers', bass: [1, 5], slots: 4 }
const wagons = [
  { id: 'A', play: [1, 3] },
  { id: 'B', play: [5, 3] },
]
const beat = { kind: 'beat', rows: ['kick', 'clap'], groupStart: true }
const arch = { kind: 'draw', contour: 'arch', degrees: [1, 3, 5] }
const twice = (face: object) => [face, face]
const dice = (jumps: number) => ({
  kind: 'dice',
  degrees: [1, 2, 5],
  dice: [
    twice({ type: 'start', degree: 1 }),
    twice({ type: 'end', degree: 5 }),
    twice({ type: 'jump', count: jumps }),
  ],
})
const design = { kind: 'pattern', task: 'design', degrees: [1, 3], cols: 6, rows: 1 }
const canon = { kind: 'canon', task: 'make', write: 4, offset: 2 }
const proof = { kind: 'proof', tune: [1, 3, 5], written: [1, 2, 5] }
const encore = { tune: [1, 3], steady: true }

test.each([
  [{ ...layers, startOn: 5, count: 1 }, { ...layers, startOn: 4 }, tune],
  [
    { kind: 'form', wagons, rule: { first: 'A', min: 3 } },
    { kind: 'form', wagons, rule: { distinct: 3 } },
  ],
  [
    { ...beat, rest: [1] },
    { ...beat, rest: [4] },
  ],
  [
    { ...arch, endOn: 1 },
    { ...arch, endOn: 5 },
  ],
  [dice(1), dice(0)],
  [{ ...design, len: 2, noRepeat: true }, { ...design, len: 3, noRepeat: true }, tune],
  [
    { ...canon, degrees: [1, 3] },
    { ...canon, degrees: [1, 7] },
  ],
  [
    { kind: 'clap', pattern: [2, 2] },
    { kind: 'clap', pattern: [1, 1] },
  ],
  [
    { ...proof, degrees: [3, 5] },
    { ...proof, degrees: [1, 2, 5] },
  ],
  [
    { kind: 'applause', levels: [{ ...encore, goal: 0.6 }] },
    { kind: 'applause', levels: [encore] },
  ],
])('%j can be won, %j cannot', (sound, broken, play?: number[]) => {
  expect(mendingOf(sound, { play })).toEqual([])
  expect(mendingOf(broken, { play })).toEqual([expect.stringContaining('kazanılamaz')])
})

test.each([
  { kind: 'program' },
  { kind: 'stage', count: 1 },
  { kind: 'medley', levels: [{ pieces: 2, slots: 1, rule: { type: 'home' } }] },
])('%j needs the degrees of the ready-made tunes', (game) => {
  expect(mendingOf(game)).toEqual([])
  expect(mendingOf(game, { level: 'kutu' })).toEqual([expect.stringContaining('kazanılamaz')])
})

const pairs = (form: string, ...ideas: unknown[]) => ({
  kind: 'pairs',
  forms: ['sound', form],
  ideas,
})
const long = (len: number) => [{ d: 3, len }]

test.each([
  [pairs('stones', [1], [5], [8]), 'iki kart aynı görünüyor'],
  [pairs('staff', long(1), long(2), long(3)), 'iki kart aynı görünüyor'],
  [{ kind: 'glide', degrees: [1, 3, 5, 8], task: 'up' }, '8 de 1 diye görünür'],
  [{ kind: 'limp', grouping: [3, 2, 2] }, 'uzun grup sonda durmalı'],
  [{ kind: 'hide', task: 'which', degrees: [1, 2, 3, 4, 5], seed: 1 }, 'her tur aynı olur'],
])('%j would mislead a child', (game, fault) => {
  expect(mendingOf(game)).toEqual([expect.stringContaining(fault)])
})

const folder = `public/packs/${COURSE_ID}/`

test.each(readdirSync(folder).filter((file) => file.endsWith('.json')))(
  'every game of %s can be won',
  (file) => {
    const week = lessonPackSchema.safeParse(JSON.parse(readFileSync(folder + file, 'utf8')))
    expect(week.success && gamesToMend(week.data)).toEqual([])
  },
)

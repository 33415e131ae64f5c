import { describe, expect, test } from 'vitest'
import { loadWeekPack } from '../load'
import { levelDegrees } from './level'
import { lessonPackSchema } from './refine'
import type { LessonPack } from './schema'
import { homeworkStep, stepsWithoutHomework } from './steps'

const text = { tr: 'Dinle', en: 'Listen' }
const week3 = {
  v: 1,
  course: 'zunu-ile-bestecilik',
  week: 3,
  title: text,
  level: 'kutu',
  scaleId: 'major',
  cycleId: 'c8',
  tempo: 80,
  steps: [],
}
const task = { kind: 'task', text }
const homework = { ...task, homework: true }
const listen = { ...task, tool: 'listen', play: [1, 3, 5] }

function messagesOf(pack: object): string[] {
  const parsed = lessonPackSchema.safeParse({ ...week3, ...pack })
  if (parsed.success) return []
  return parsed.error.issues.map(({ path, message }) => `${path.join('.')}: ${message}`)
}

test('the levels allow their degrees', () => {
  expect(levelDegrees('kutu')).toEqual([1, 3, 5])
  expect(levelDegrees('satir')).toEqual([1, 2, 3, 4, 5])
  for (const level of ['ravelo', 'kopru', 'tamkoma', 'yazar'] as const)
    expect(levelDegrees(level)).toEqual([1, 2, 3, 4, 5, 6, 7, 8])
})

test('the homework is the last step, and no part of the lesson', () => {
  expect(messagesOf({ steps: [listen, homework] })).toEqual([])
  const message = 'steps: ödev adımı tek ve son adım olmalı'
  expect(messagesOf({ steps: [homework, listen] })).toEqual([message])
  expect(messagesOf({ steps: [homework, homework] })).toEqual([message])
  const pack = { ...week3, steps: [listen, homework] } as LessonPack
  expect(homeworkStep(pack)).toEqual(homework)
  expect(stepsWithoutHomework(pack)).toEqual([listen])
})

describe('a step of a "kutu" pack', () => {
  test.each<[object, string[]]>([
    [{ ...listen, ask: 'home', answer: 1 }, []],
    [{ ...listen, ask: 'choice', options: [text, text], answer: 1 }, []],
    [
      { ...listen, ask: 'choice', options: [text, text], answer: 2 },
      ['ask "choice" için options ve options içinde bir answer gerekir'],
    ],
    [{ ...listen, ask: 'home', answer: 2 }, ['bu ask türünde answer 0 ya da 1 olmalı']],
    [
      { ...listen, answer: 0 },
      ['options yalnız ask "choice" ile, answer yalnız ask ile kullanılır'],
    ],
    [
      { ...task, tool: 'listen', ask: 'updown', target: [1] },
      [
        'target yalnız tool "pad" ile kullanılır',
        'tool "listen" için play gerekir',
        'ask yalnız play içeren tool "listen" ile kullanılır',
      ],
    ],
    [{ ...listen, play: [0, { d: 0, len: 2 }] }, ['play yalnız sus olamaz']],
    [{ ...task, tool: 'pad', check: { count: 3, first: 1 } }, []],
    [
      { ...task, tool: 'pad', target: [1, 8], check: { count: 3 } },
      [
        'count/first/last içeren check yalnız hedefsiz (target yok) tool "pad" ile kullanılır',
        'kutu basamağında olmayan derece: 8',
      ],
    ],
    [
      { ...listen, check: { rounds: 2 } },
      ['rounds içeren check yalnız tool "dictation" ile kullanılır'],
    ],
    [
      { ...listen, play: [4, 2, 4, 1], check: { match: [2, 6], lastNot: 7 } },
      [
        'Grid check (tiles, lens, ...) yalnız tool "grid" ya da "dizek" ile kullanılır',
        'kutu basamağında olmayan derece: 4, 2, 7, 6',
      ],
    ],
    [{ ...task, tool: 'game' }, ['tool "game" ile game birlikte verilmeli']],
    [
      {
        ...task,
        tool: 'pad',
        game: { kind: 'echo', degrees: [1, 4], rounds: 2 },
        check: { count: 2 },
      },
      [
        'tool "game" ile game birlikte verilmeli',
        'game adımında target ya da check olmaz',
        'echo derecesi basamakta yok',
      ],
    ],
  ])('%j: %j', (step, messages) => {
    const steps = [listen, step, listen]
    expect(messagesOf({ steps })).toEqual(messages.map((message) => `steps.1: ${message}`))
  })
})

test.each<[object, string]>([
  [{ title: { tr: '  ', en: 'Up' } }, 'title.tr: uzunluğu en az 1 olmalı'],
  [{ steps: Array(33).fill(task) }, 'steps: uzunluğu en çok 32 olmalı'],
  [
    { steps: [{ ...task, hint: { tr: 'a'.repeat(61), en: ` ${'a'.repeat(60)} ` } }] },
    'steps.0.hint.tr: uzunluğu en çok 60 olmalı',
  ],
  [{ steps: [{ ...listen, play: [{ d: 3 }] }] }, 'steps.0.play.0.len: eksik'],
  [
    { steps: [{ ...task, tool: 'grid', check: { fresh: true } }] },
    'steps.0.check: check en az bir koşul içermeli (yalnız fresh olamaz)',
  ],
  [
    { steps: [{ ...task, tool: 'grid', check: { motif: { len: 3 } } }] },
    'steps.0.check.motif: motif en az bir sayı (repeat, up, down) içermeli',
  ],
  [
    { steps: [{ ...task, check: { count: 3, rounds: 2 } }] },
    'steps.0.check.rounds: bilinmeyen alan',
  ],
])('the field rules refuse %j, and no other rule runs', (pack, message) => {
  expect(messagesOf(pack)).toEqual([message])
})

test('piece files and dictation sets are checked by their own rules', () => {
  const deep = JSON.parse('['.repeat(1e5) + ']'.repeat(1e5))
  const steps = [
    { kind: 'example', file: { format: 'other' } },
    { kind: 'example', file: deep },
    { kind: 'dictation_set', set: { v: 2, items: [] } },
  ]
  expect(messagesOf({ steps })).toEqual([
    'steps.0.file: example.file geçersiz: format alanı "tuvo-kiremo" olmalı',
    'steps.1.file: example.file geçersiz: *: çok iç içe',
    'steps.2.set.items: en az 1 öğe olmalı',
  ])
})

test.each([
  [3, JSON.stringify(week3), 200, undefined],
  [4, JSON.stringify(week3), 200, 'mismatch'],
  [3, JSON.stringify({ ...week3, course: 'another' }), 200, 'mismatch'],
  [3, JSON.stringify({ ...week3, v: 2 }), 200, 'invalid'],
  [3, '<!doctype html>', 200, 'network'],
  [3, JSON.stringify(week3), 404, 'network'],
])('loading week %i from %s with status %i', async (week, body, status, reason) => {
  const asked: unknown[] = []
  const result = await loadWeekPack(week, async (url) => {
    asked.push(url)
    return new Response(body, { status })
  })
  expect(asked).toEqual([`/packs/zunu-ile-bestecilik/hafta-0${week}.json`])
  expect(result).toMatchObject(reason ? { ok: false, reason } : { ok: true, pack: { week } })
})

test('a failing fetch is no exception', async () => {
  const offline = () => Promise.reject(new TypeError('Failed to fetch'))
  expect(await loadWeekPack(1, offline)).toEqual({ ok: false, reason: 'network' })
})

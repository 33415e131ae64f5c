/*
 * Runs steps of the structure kinds through findings, with 1, 3 and 5 as the allowed degrees. The
 * third entry of a case is its play, which some cases leave out.
 */
import { expect, test } from 'vitest'
import { type Finding, findings } from './findings'

const layers = { kind: 'layers', bass: [1, 5], slots: 3, min: 1 }
const wagonA = { id: 'A', play: [1, 3] }
const wagonB = { id: 'B', write: 3 }
const form = { kind: 'form', wagons: [wagonA, wagonB], plan: ['A', 'B'] }
const tune = [1, 3, 5]

// Three notes on 3 slots divide evenly, but on 4 they leave 3 over. The form of wagons B and C is
// refused although its plan names both, because without a rule the ends count as A. In the mode
// rounds, tune 1 3 5 passes for its 3 while 1 5 1 does not, and pace is refused because the task
// is turn.
test.each<Finding>([
  [layers, [], tune],
  [
    { ...layers, slots: 4, count: 5 },
    [
      'layers: play toplam kare sayısı slots ile tam bölünmeli',
      'layers count slots değerini aşıyor',
    ],
    tune,
  ],
  [
    { kind: 'layers', bass: [1, 4], slots: 2 },
    [
      'layers için en az 2 çalan notalı play gerekir',
      'layers bass derecesi basamakta yok',
      'layers en az bir kural (count, min, startOn, endOn) içermeli',
    ],
    [1, 0],
  ],
  [form, []],
  [
    {
      ...form,
      wagons: [
        { ...wagonA, write: 2 },
        { ...wagonA, play: [4] },
      ],
      rule: { min: 5, max: 3 },
    },
    [
      'form vagon kimlikleri tekrarsız olmalı',
      'form vagonunda play ya da write (yalnız biri) olmalı',
      'form için plan ya da rule (yalnız biri) gerekir',
      'form planı/kuralı olmayan bir vagonu anıyor',
      'form rule.min, rule.max değerini aşıyor',
      'form vagon notası basamakta yok',
    ],
  ],
  [
    { kind: 'form', wagons: [wagonB, { ...wagonA, id: 'C' }], plan: ['B', 'C'] },
    ['form planı/kuralı olmayan bir vagonu anıyor'],
  ],
  [{ kind: 'mode', task: 'ear' }, [], tune],
  [
    { kind: 'mode', task: 'ear' },
    ['mode ezgisi 3, 6 ya da 7. dereceyi içermeli (yoksa iki ses aynı)'],
    [1, 5, 1],
  ],
  [{ kind: 'mode', task: 'ear', write: 4 }, ['mode write yalnız task "turn" ile']],
  [
    {
      kind: 'mode',
      task: 'turn',
      levels: [
        { tune, pace: 'slow' },
        { tune: [1, 5, 1], own: true },
      ],
    },
    [
      'turlu mode adımında play ya da write olmaz',
      'mode tur 1: pace ve apart yalnız ear ile',
      'mode tur 2: ezgi 3, 6 ya da 7 içermeli',
    ],
    tune,
  ],
  [
    { kind: 'beat', rows: ['kick', 'kick'], count: { row: 'shaker', n: 2 } },
    ['beat count.row rows içinde olmalı', 'beat rows tekrarsız olmalı'],
  ],
  [{ kind: 'stage', count: 2, order: 'saved' }, ['stage adımında play olmaz'], tune],
  [{ kind: 'stage', count: 2, order: 'saved' }, ['stage order yalnız fromLesson ile']],
])('%j: %j', (game, messages, play) => {
  // The messages are compared in order, so moving a check within its function can break a case.
  expect(findings(game, play, [1, 3, 5])).toEqual(messages)
})

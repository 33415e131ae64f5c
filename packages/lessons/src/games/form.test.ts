/*
 * Tests the rules for form games and whether a train can be found for a rule.
 */
import { testRules, testWay } from './testRules'

const wagonA = { id: 'A', play: [1, 3] }
const wagonB = { id: 'B', write: 3 }
/**
 * Wagon B is written by the player and no degrees are given, which the rules accept.
 */
const form = { kind: 'form', wagons: [wagonA, wagonB], plan: ['A', 'B'] }

testRules(
  [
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
  ],
  [1, 3, 5],
)

/**
 * Two wagons are enough for a train of three that starts with A, since wagons may repeat, but they
 * can't give three distinct ones, so the second game can't be won.
 */
const wagons = [wagonA, { id: 'B', play: [5, 3] }]

testWay([
  [{ kind: 'form', wagons, rule: { first: 'A', min: 3 } }],
  [{ kind: 'form', wagons, rule: { distinct: 3 } }, 'kazanılamaz'],
])

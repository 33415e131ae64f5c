/*
 * Tests arrow rows against the degrees they are played on.
 */
import { testRules } from './testRules'

/**
 * Its arrows are up and down, so a wrong row with the same two is refused.
 */
const pick = { mode: 'pick', degrees: [1, 3, 5], tune: [1, 3, 1] }
/**
 * No pad lies below 1, so a row cannot begin with down.
 */
const read = { mode: 'read', degrees: [1, 3, 5], start: 1 }

testRules([
  [{ kind: 'arrows', levels: [{ ...read, arrows: ['up', 'up', 'down'] }] }, []],
  [
    { kind: 'arrows', levels: [{ ...read, arrows: ['down', 'up', 'up'] }] },
    ['arrows turu 1: arrows read okları bu derecelerle çalınamaz'],
  ],
  [
    {
      kind: 'arrows',
      levels: [
        {
          ...pick,
          wrong: [
            ['up', 'down'],
            ['up', 'up'],
          ],
        },
      ],
    },
    ['arrows turu 1: arrows seçenek satırları birbirinden farklı olmalı'],
  ],
])

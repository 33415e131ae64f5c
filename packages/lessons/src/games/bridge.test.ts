/*
 * Tests the rules for pillars and decoys, the layout between the pillars and the walk across.
 */
import { expect, it } from 'vitest'
import { bridgeLayout, bridgeWalk } from './bridge'
import { testRules } from './testRules'

// Pillars may come in any order, but 1, 2, 3 leaves no gap to fill.
testRules([
  [{ kind: 'bridge', pillars: [5, 1, 3], decoys: [6] }, []],
  [{ kind: 'bridge', pillars: [1, 2, 3] }, ['bridge tur 1: sütunlar arasında eksik derece olmalı']],
  [{ kind: 'bridge', decoys: [2] }, ['bridge tur 1: decoys köprüdeki bir derece olamaz']],
])

it('lays the bridge from either side and walks it there and back', () => {
  expect(bridgeLayout([3, 1], 'down')).toEqual([
    { kind: 'pillar', d: 3 },
    { kind: 'slot', d: 2 },
    { kind: 'pillar', d: 1 },
  ])
  // The turning point 3 is played once, not twice.
  expect(bridgeWalk([1, 3])).toEqual([1, 2, 3, 2, 1])
})

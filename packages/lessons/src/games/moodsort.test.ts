/*
 * Two major bubbles leave one basket empty, which is reported for round 1.
 */
import { testRules } from './testRules'

const bubble = { shape: [1, 3, 5], mode: 'major' }

testRules([
  [
    { kind: 'moodsort', levels: [{ bubbles: [bubble, bubble] }] },
    ['moodsort tur 1: iki sepete de en az bir baloncuk düşmeli'],
  ],
])

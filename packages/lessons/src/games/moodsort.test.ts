import { testRules } from './testRules'

const bubble = { shape: [1, 3, 5], mode: 'major' }
const game = (kind: string, level: object) => ({ kind, levels: [level] })

testRules([
  [
    game('moodsort', { bubbles: [bubble, bubble] }),
    ['moodsort tur 1: iki sepete de en az bir baloncuk düşmeli'],
  ],
])

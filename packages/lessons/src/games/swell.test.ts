import { testRules } from './testRules'

testRules([
  [
    { kind: 'swell', shape: 'grow', degrees: [1, 3, 5], len: 4 },
    ['swell len yalnız own ile anlamlı'],
  ],
])

import { testRules } from './testRules'

testRules([
  [
    { kind: 'weather', levels: [{ tune: [1, 2, 4, 5] }] },
    ['weather tur 1: tune 3, 6 ya da 7. dereceyi içermeli (kip duyulsun)'],
  ],
])

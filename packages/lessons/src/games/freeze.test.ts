/*
 * A pattern of six beats has no rest to freeze on, so it is refused.
 */
import { testRules } from './testRules'

testRules([
  [
    { kind: 'freeze', pattern: [1, 1, 1, 1, 1, 1] },
    ['freeze pattern en az 2 vuruş ve 1 sus içermeli'],
  ],
])

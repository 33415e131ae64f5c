import { testRules } from './testRules'

testRules([
  [
    { kind: 'trace', tune: [1, 2, 3], degrees: [1, 3] },
    ['trace tur 1: degrees ezgideki her dereceyi içermeli'],
  ],
])

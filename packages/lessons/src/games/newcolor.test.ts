/*
 * Tests the rules of the new colour game with the default colours 1 3 5 and 2 4. The tune 1 2 8
 * passes because 8 counts as the old colour 1, while 1 2 4 6 has two new colours and an unknown 6.
 */
import { testRules } from './testRules'

testRules([
  [{ kind: 'newcolor', task: 'hide', tunes: [[1, 2, 8]] }, []],
  [
    { kind: 'newcolor', task: 'hide', tunes: [[1, 2, 4, 6]] },
    [
      'newcolor tur 1: hide ezgilerinde tam bir yeni renk olmalı',
      'newcolor tur 1: ezgi notası old/fresh dışında',
    ],
  ],
  [
    { kind: 'newcolor', task: 'sound', fresh: [5], items: [1, 3] },
    [
      'newcolor tur 1: old ve fresh ortak derece içermez',
      'newcolor tur 1: items hem eski hem yeni renk içermeli',
    ],
  ],
  [{ kind: 'newcolor', items: [1, 2] }, ['newcolor tur 1: task "sound" ya da "hide" olmalı']],
])

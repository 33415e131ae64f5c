/*
 * Tests how a rhythm pattern fits its track.
 */
import { testRules } from './testRules'

// The pattern llll needs 8 squares. A rest takes one of the default 8 and leaves 7, while 9 steps
// leave just enough. The pattern lsl needs 2 + 1 + 2 = 5 squares but has three letters, so it
// breaks both the 4 steps and the count of 4.
testRules([
  [{ kind: 'paint', startOnOne: true }, []],
  [{ kind: 'paint', rest: false }, ['paint için pattern, count, rest ya da startOnOne gerekir']],
  [{ kind: 'paint', pattern: 'llll', rest: true }, ['paint pattern steps karesine sığmıyor']],
  [{ kind: 'paint', pattern: 'llll', rest: true, steps: 9 }, []],
  [
    { kind: 'paint', pattern: 'lsl', count: 4, steps: 4 },
    ['paint pattern steps karesine sığmıyor', 'paint count pattern uzunluğuyla aynı olmalı'],
  ],
])

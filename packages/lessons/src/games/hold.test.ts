/*
 * One long sound followed by two rests has a single sound, one fewer than needed.
 */
import { testRules } from './testRules'

testRules([
  [
    { kind: 'hold', levels: [{ seq: ['long', 'rest', 'rest'] }] },
    ['hold turu 1: hold seq en az iki ses içermeli'],
  ],
])

/*
 * Checks that a ladder with 8 is reported where only 1 to 5 are allowed.
 */
import { testRules } from './testRules'

const satir = [1, 2, 3, 4, 5]

testRules([[{ kind: 'ladder', degrees: [1, 3, 5, 8] }, ['ladder derecesi basamakta yok']]], satir)

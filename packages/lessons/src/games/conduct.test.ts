/*
 * Tests that fromLesson is refused without own.
 */
import { testRules } from './testRules'

testRules([
  [
    { kind: 'conduct', degrees: [1, 2, 3, 4, 5], task: 'steady', fromLesson: true },
    ['conduct fromLesson yalnız own ile'],
  ],
])

/*
 * Tests how group rounds are judged by task, with a target of 2 + 2 + 3 squares.
 */
import { testRules } from './testRules'

const target = [2, 2, 3]
const group = (...levels: object[]) => ({ kind: 'group', levels })

// Listing the target twice breaks two rules. The round without a task gives one message only,
// because its check stops there.
testRules([
  [group({ task: 'find', target, options: [[2, 3, 2], [3, 2, 2], target] }), []],
  [
    group({ task: 'find', target, options: [target, [3, 2, 2], target] }),
    ['group options içinde target tam bir kez olmalı', 'group options birbirinden farklı olmalı'],
  ],
  [
    group({ target }, { task: 'make', target, ask: 'last' }),
    ['group her tur için task gerekir', 'group ask yalnız count ile'],
  ],
])

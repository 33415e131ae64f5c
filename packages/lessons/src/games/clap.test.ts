/*
 * Tests the least number of beats and whether patterns can be won.
 */
import { testRules, testWay } from './testRules'

testRules([[{ kind: 'clap', pattern: [4, -4] }, ['clap en az iki vuruş içermeli']]])

testWay([[{ kind: 'clap', pattern: [2, 2] }], [{ kind: 'clap', pattern: [1, 1] }, 'kazanılamaz']])

/*
 * Tests that a count-in with hold raises no message.
 */
import { testRules } from './testRules'

testRules([[{ kind: 'countin', hold: true }, []]])

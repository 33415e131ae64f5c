import { testRules } from './testRules'

testRules([[{ kind: 'program', levels: [{ count: 2, endLoud: true }], fromLesson: true }, []]])

import { testRules, testWay } from './testRules'

testRules([[{ kind: 'program', levels: [{ count: 2, endLoud: true }], fromLesson: true }, []]])

// It needs the degrees of the ready-made tunes.
testWay([[{ kind: 'program' }], [{ kind: 'program' }, 'kazanılamaz', { level: 'kutu' }]])

import { testRules, testWay } from './testRules'

const tune = [1, 3, 5]

testRules(
  [
    [{ kind: 'stage', count: 2, order: 'saved' }, ['stage adımında play olmaz'], tune],
    [{ kind: 'stage', count: 2, order: 'saved' }, ['stage order yalnız fromLesson ile']],
  ],
  [1, 3, 5],
)

// It needs the degrees of the ready-made tunes.
const solo = { kind: 'stage', count: 1 }
testWay([[solo], [solo, 'kazanılamaz', { level: 'kutu' }]])

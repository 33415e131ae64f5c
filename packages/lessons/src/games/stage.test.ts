import { testRules } from './testRules'

const tune = [1, 3, 5]

testRules(
  [
    [{ kind: 'stage', count: 2, order: 'saved' }, ['stage adımında play olmaz'], tune],
    [{ kind: 'stage', count: 2, order: 'saved' }, ['stage order yalnız fromLesson ile']],
  ],
  [1, 3, 5],
)

import { testRules } from './testRules'

const satir = [1, 2, 3, 4, 5]

testRules([[{ kind: 'translate', levels: [{ tune: [1, { d: 3, len: 2 }, 5] }] }, []]], satir)

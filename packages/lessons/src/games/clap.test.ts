import { testRules } from './testRules'

testRules([[{ kind: 'clap', pattern: [4, -4] }, ['clap en az iki vuruş içermeli']]])

import { existsSync, readFileSync, rmSync } from 'node:fs'
import { join } from 'node:path'
import { missingPackages, requireBrowser } from './browser.mjs'
import { ensureInstalled, root, run } from './install.mjs'

const reports = {
  unit: 'test-results/unit.json',
  postgres: 'test-results/postgres.json',
  e2e: 'test-results/e2e.json',
}
const failedStages = []

function stage(name, program, args, options) {
  console.log(`\n— ${name}`)
  try {
    run(program, args, options)
  } catch {
    failedStages.push(name)
  }
}

function read(path) {
  const file = join(root, path)
  return existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : undefined
}

ensureInstalled()
requireBrowser()
rmSync(join(root, 'test-results'), { recursive: true, force: true })

stage('types', 'npm', ['run', '--silent', 'types'])
stage('lint', 'npm', ['run', '--silent', 'lint'])
const vitest = (report, ...names) => [
  ...['vitest', 'run', ...names],
  ...['--reporter=default', '--reporter=json', `--outputFile.json=${report}`],
]
const { DATABASE_URL, ...embedded } = process.env
stage('unit tests', 'npx', vitest(reports.unit), { env: embedded })
if (DATABASE_URL) {
  stage('server on PostgreSQL', 'npx', vitest(reports.postgres, '--project=server'))
}
stage('build', 'npx', ['vite', 'build', '--logLevel', 'warn'])
stage('journeys', 'npx', ['playwright', 'test'])

const units = [read(reports.unit), read(reports.postgres)]
const journeys = read(reports.e2e)?.stats
const sum = (...counts) => counts.reduce((total, count) => total + (count ?? 0), 0)
const passed = sum(...units.map((unit) => unit?.numPassedTests), journeys?.expected)
const failed = sum(
  ...units.map((unit) => unit?.numFailedTests),
  ...[journeys?.unexpected, journeys?.flaky],
)
const missing = missingPackages()
if (missing.length > 0) {
  console.log(`\nNot tried in every browser, for lack of ${missing.join(', ')}`)
}
if (failedStages.length > 0) console.log(`\nFailed: ${failedStages.join(', ')}`)
console.log(`\n${passed} passed, ${failed} failed`)
process.exitCode = failedStages.length > 0 || failed > 0 ? 1 : 0

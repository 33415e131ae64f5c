import { existsSync, readFileSync, rmSync } from 'node:fs'
import { join } from 'node:path'
import { requireBrowser } from './browser.mjs'
import { ensureInstalled, root, run } from './install.mjs'

const reports = { unit: 'test-results/unit.json', e2e: 'test-results/e2e.json' }
const failedStages = []

function stage(name, program, args) {
  console.log(`\n— ${name}`)
  try {
    run(program, args)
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

stage('types', 'npx', ['tsc', '--noEmit'])
stage('lint', 'npm', ['run', '--silent', 'lint'])
stage('unit tests', 'npx', [
  'vitest',
  'run',
  '--reporter=default',
  '--reporter=json',
  `--outputFile.json=${reports.unit}`,
])
stage('build', 'npx', ['vite', 'build', '--logLevel', 'warn'])
stage('journeys', 'npx', ['playwright', 'test'])

const unit = read(reports.unit)
const journeys = read(reports.e2e)?.stats
const passed = (unit?.numPassedTests ?? 0) + (journeys?.expected ?? 0)
const failed = (unit?.numFailedTests ?? 0) + (journeys?.unexpected ?? 0) + (journeys?.flaky ?? 0)
if (failedStages.length > 0) console.log(`\nFailed: ${failedStages.join(', ')}`)
console.log(`\n${passed} passed, ${failed} failed`)
process.exitCode = failedStages.length > 0 || failed > 0 ? 1 : 0

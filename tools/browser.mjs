import { execFileSync } from 'node:child_process'
import { accessSync, constants } from 'node:fs'
import { delimiter, join } from 'node:path'

/** The first shows no window, and is there in half the time. */
const names = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome-stable',
  'google-chrome',
  'chrome',
]

function isProgram(path) {
  try {
    accessSync(path, constants.X_OK)
    return true
  } catch {
    return false
  }
}

/** The browser for the tests: the setting RAVELO_BROWSER, else the first one on the PATH. */
export function findBrowser() {
  if (process.env.RAVELO_BROWSER) return process.env.RAVELO_BROWSER
  const folders = (process.env.PATH ?? '').split(delimiter)
  return names.flatMap((name) => folders.map((folder) => join(folder, name))).find(isProgram)
}

/** Finds a browser, or installs one where the system's package manager may do so. */
export function requireBrowser() {
  const isRootOnDebian = process.getuid?.() === 0 && isProgram('/usr/bin/apt-get')
  if (!findBrowser() && isRootOnDebian) {
    const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' }
    execFileSync('apt-get', ['update', '-qq'], { stdio: 'inherit', env })
    execFileSync('apt-get', ['install', '-y', '-qq', 'chromium-headless-shell'], {
      stdio: 'inherit',
      env,
    })
  }
  const browser = findBrowser()
  if (!browser)
    throw new Error(
      'The tests need Chromium or Chrome: install it, or name its program in the setting RAVELO_BROWSER.',
    )
  return browser
}

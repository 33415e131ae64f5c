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

/** The first of these programs that is on the PATH. */
function findProgram(...programs) {
  const folders = (process.env.PATH ?? '').split(delimiter)
  return programs.flatMap((name) => folders.map((folder) => join(folder, name))).find(isProgram)
}

/** The browser for the tests: the setting RAVELO_BROWSER, else the first one on the PATH. */
export const findBrowser = () => process.env.RAVELO_BROWSER || findProgram(...names)

/** What one journey needs to run in other browsers, too: Debian's packages, and a program of each. */
const forOtherBrowsers = {
  'firefox-esr': 'firefox-esr',
  pulseaudio: 'pulseaudio',
  'webkit2gtk-driver': 'WebKitWebDriver',
  xvfb: 'Xvfb',
}

/** Which of these packages, or of all, aren't installed. */
export const missingPackages = (packages = Object.keys(forOtherBrowsers)) =>
  packages.filter((name) => !findProgram(forOtherBrowsers[name]))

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

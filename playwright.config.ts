import { defineConfig } from '@playwright/test'
import { findBrowser } from './tools/browser.mjs'

const port = Number(process.env.PORT ?? 4173)
const folder = process.env.DIST ?? 'dist'

export default defineConfig({
  testDir: 'e2e',
  // Playwright empties this folder before every run, so nothing else may be in it.
  outputDir: 'test-results/journeys',
  fullyParallel: true,
  workers: 4,
  retries: 0,
  // Long enough for a busy machine.
  timeout: 180_000,
  expect: { timeout: 60_000 },
  reporter: [['list'], ['json', { outputFile: 'test-results/e2e.json' }]],
  use: {
    baseURL: `http://127.0.0.1:${port}`,
    locale: 'tr-TR',
    viewport: { width: 1024, height: 768 },
    launchOptions: {
      executablePath: findBrowser(),
      args: ['--autoplay-policy=no-user-gesture-required'],
    },
  },
  webServer: {
    command: `node tools/serve.mjs ${port} ${folder}`,
    url: `http://127.0.0.1:${port}`,
    reuseExistingServer: !process.env.CI,
  },
})

import { playwright } from '@vitest/browser-playwright'
import { defineConfig, mergeConfig } from 'vitest/config'
import { findBrowser } from './tools/browser.mjs'
import app from './vite.config.ts'

// "x.test.ts" runs in Node; "x.browser.test.ts(x)" runs in a real browser, for everything that
// touches the database, sound or layout.
const inBrowser = '{src,packages}/**/*.browser.test.{ts,tsx}'
// These kill browsers again and again. They run by themselves, as they would slow the others down.
const killing = 'tools/crash/*.test.ts'
// These start the backend, with the embedded database or the one that DATABASE_URL names.
const withServer = ['backend/**/*.test.ts', 'src/cloud/contract.test.ts']

export default mergeConfig(
  app,
  defineConfig({
    test: {
      // Long enough for a busy machine.
      testTimeout: 120_000,
      hookTimeout: 120_000,
      expect: { poll: { timeout: 30_000 } },
      projects: [
        {
          extends: true,
          test: {
            name: 'node',
            environment: 'node',
            // With isolation, most of the time went into loading the same modules for each file.
            isolate: false,
            include: ['{src,packages,tools,supabase}/**/*.test.ts'],
            exclude: [inBrowser, killing, ...withServer, '**/node_modules/**'],
          },
        },
        {
          extends: true,
          test: {
            name: 'server',
            environment: 'node',
            include: withServer,
            sequence: { groupOrder: 3 },
          },
        },
        {
          extends: true,
          test: {
            name: 'killing',
            environment: 'node',
            include: [killing],
            sequence: { groupOrder: 2 },
          },
        },
        {
          extends: true,
          // Without this list, vite finds these packages during the tests and reloads the page.
          optimizeDeps: {
            include: [
              'react',
              'react/jsx-dev-runtime',
              'react-dom/client',
              'react-i18next',
              'vexflow/core',
              'i18next',
              'idb',
              'vitest-browser-react',
              'zod/mini',
              'zustand',
            ],
          },
          test: {
            name: 'browser',
            include: [inBrowser],
            maxWorkers: 4,
            sequence: { groupOrder: 1 },
            setupFiles: './tools/freshDevice.ts',
            browser: {
              enabled: true,
              headless: true,
              screenshotFailures: false,
              provider: playwright({
                launchOptions: {
                  executablePath: findBrowser(),
                  args: ['--autoplay-policy=no-user-gesture-required'],
                },
              }),
              instances: [{ browser: 'chromium' }],
            },
          },
        },
      ],
    },
  }),
)

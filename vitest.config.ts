import { playwright } from '@vitest/browser-playwright'
import { defineConfig, mergeConfig } from 'vitest/config'
import { findBrowser } from './tools/browser.mjs'
import app from './vite.config.ts'

// "x.test.ts" runs in Node; "x.browser.test.ts(x)" runs in a real browser, for everything that
// touches the database, sound or layout.
const inBrowser = '{src,packages}/**/*.browser.test.{ts,tsx}'
// Kills browsers, and would take the others their time.
const killing = 'tools/crash/*.test.ts'
// These start the backend, on the embedded database or on the one of DATABASE_URL.
const withServer = ['backend/**/*.test.ts', 'src/cloud/contract.test.ts']

export default mergeConfig(
  app,
  defineConfig({
    test: {
      // The limits of every test and of whatever it waits for, ample for a busy machine.
      testTimeout: 120_000,
      hookTimeout: 120_000,
      expect: { poll: { timeout: 30_000 } },
      projects: [
        {
          extends: true,
          test: {
            name: 'node',
            environment: 'node',
            // Loading the same modules anew for every file took most of the time.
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
          // Known beforehand, so that no test is reloaded when it first meets one of them.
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

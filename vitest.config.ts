import { playwright } from '@vitest/browser-playwright'
import { defineConfig, mergeConfig } from 'vitest/config'
import { findBrowser } from './tools/browser.mjs'
import app from './vite.config.ts'

// "x.test.ts" runs in Node; "x.browser.test.ts(x)" runs in a real browser, for everything that
// touches the database, sound or layout.
const inBrowser = '{src,packages}/**/*.browser.test.{ts,tsx}'

export default mergeConfig(
  app,
  defineConfig({
    test: {
      projects: [
        {
          extends: true,
          test: {
            name: 'node',
            environment: 'node',
            include: ['{src,packages,tools,backend}/**/*.test.ts'],
            exclude: [inBrowser, '**/node_modules/**'],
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

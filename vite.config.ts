import react from '@vitejs/plugin-react'
import { defineConfig } from 'vite'

// The tablets that schools have: nothing newer than these browsers may be needed.
const oldestBrowsers = ['chrome90', 'safari14']

export default defineConfig({
  plugins: [react()],
  build: { target: oldestBrowsers, cssTarget: oldestBrowsers, manifest: true },
  server: { host: '127.0.0.1' },
})

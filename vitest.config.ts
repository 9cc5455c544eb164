import { readdirSync, readFileSync } from 'node:fs'
import { defineConfig } from 'vitest/config'
import { resolve } from './vite.config.ts'

const appTests = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter(file => file.endsWith('.test.ts')).map(file => `src/${file.replaceAll('\\', '/')}`)
const withBackend = appTests.filter(file => readFileSync(file, 'utf8').includes('/backend/'))

const app = (test: object) => ({ extends: './vite.config.ts', test: { environment: 'happy-dom', setupFiles: 'tests/loneTab.ts', testTimeout: 30_000, ...test } })

/** Loading modules takes longer than most tests do, so each kind of test loads as little anew as it can. */
export default defineConfig({
  test: {
    projects: [
      // These workers load the browser's imitation once for all their files, but cannot load the back end's libraries.
      app({ name: 'app', include: ['src/**/*.test.ts'], exclude: withBackend, pool: 'vmThreads' }),
      app({ name: 'app with back end', include: withBackend }),
      // Each of these tests starts a world of its own, so the files of a worker can share their modules.
      { resolve, test: { name: 'node', include: ['{backend,assets,scripts,tests}/**/*.test.ts'], isolate: false, testTimeout: 30_000, hookTimeout: 30_000 } },
    ],
  },
})

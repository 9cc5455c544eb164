import { defineConfig, devices } from '@playwright/test'
import { findChromium, thriftyFlags } from './scripts/chromium.js'

// `SCREEN=360x640` or `SCREEN=820x1180` shows the page samples on a small phone or an iPad.
const [width = 390, height = 844] = process.env.SCREEN?.split('x').map(Number) ?? []

/** Journeys run on the built app, each in a fresh world of its own; the components on their gallery. */
export default defineConfig({
  testDir: 'tests',
  fullyParallel: true,
  workers: Number(process.env.WORKERS ?? 6),
  timeout: 120_000,
  expect: { timeout: 10_000 },
  forbidOnly: !!process.env.CI,
  reporter: [['list']],
  use: {
    ...devices['Pixel 7'],
    viewport: { width, height },
    deviceScaleFactor: Number(process.env.SCALE ?? 1),
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    contextOptions: { reducedMotion: 'reduce' },
    launchOptions: { executablePath: findChromium(), args: thriftyFlags },
    actionTimeout: 10_000,
  },
  projects: [
    // The road is by far the longest journey. It starts first, so that the others run beside it and not before it.
    { name: 'road', testMatch: 'tests/road/*.spec.ts', timeout: 540_000, expect: { timeout: 30_000 }, use: { actionTimeout: 30_000 } },
    { name: 'app', testMatch: '*.spec.ts', testIgnore: ['gallery/**', 'tests/road/**', 'pages.spec.ts'] },
    // The samples of an area share their phones, so one worker takes a whole file.
    { name: 'pages', testMatch: 'pages.spec.ts', fullyParallel: false },
    { name: 'gallery', testMatch: 'gallery/*.spec.ts', dependencies: ['gallery build'] },
    { name: 'gallery build', testMatch: 'gallery/build.setup.ts' },
  ],
})

import { defineConfig, devices } from '@playwright/test'
import { findChromium } from './scripts/chromium.js'

const galleryPort = Number(process.env.GALLERY_PORT ?? 4199)

/** Journeys run on the built app, each in a fresh world of its own; the components on their gallery. */
export default defineConfig({
  testDir: 'tests',
  fullyParallel: true,
  workers: Number(process.env.WORKERS ?? 6),
  timeout: 60_000,
  expect: { timeout: 10_000 },
  forbidOnly: !!process.env.CI,
  reporter: [['list']],
  use: {
    ...devices['Pixel 7'],
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: Number(process.env.SCALE ?? 1),
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    contextOptions: { reducedMotion: 'reduce' },
    launchOptions: { executablePath: findChromium() },
    actionTimeout: 10_000,
  },
  projects: [
    { name: 'app', testMatch: '*.spec.ts', testIgnore: ['gallery/**', 'pages.spec.ts'] },
    // The samples of an area share their phones, so one worker takes a whole file.
    { name: 'pages', testMatch: 'pages.spec.ts', fullyParallel: false },
    { name: 'gallery', testMatch: 'gallery/*.spec.ts', use: { baseURL: `http://localhost:${galleryPort}` } },
  ],
  webServer: process.env.NO_GALLERY
    ? undefined
    : {
        command: `npx vite --port ${galleryPort} --strictPort`,
        url: `http://localhost:${galleryPort}/gallery/index.html`,
        reuseExistingServer: !process.env.CI,
      },
})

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
    deviceScaleFactor: 2,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    contextOptions: { reducedMotion: 'reduce' },
    launchOptions: { executablePath: findChromium() },
    actionTimeout: 10_000,
  },
  projects: [
    { name: 'app', testIgnore: /gallery-/ },
    { name: 'gallery', testMatch: /gallery-/, use: { baseURL: `http://localhost:${galleryPort}` } },
  ],
  webServer: process.env.NO_GALLERY
    ? undefined
    : {
        command: `npx vite --port ${galleryPort} --strictPort`,
        url: `http://localhost:${galleryPort}/gallery/index.html`,
        reuseExistingServer: !process.env.CI,
      },
})

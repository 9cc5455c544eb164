import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'

/** The headless shell comes first: it draws no browser window around each phone, which halves the work of a journey. */
const names = ['chromium-headless-shell', 'chrome-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']

export const findOnPath = name => (process.env.PATH ?? '').split(delimiter).map(folder => join(folder, name)).find(existsSync)

/** The machine's own browser: from the setting CHROMIUM, else from the PATH. */
export const findChromium = () => process.env.CHROMIUM || names.map(findOnPath).find(Boolean)

/** Pages are drawn without an imitated graphics card, and with as few processes as is safe. */
export const thriftyFlags = ['--disable-gpu', '--disable-software-rasterizer', '--in-process-gpu', '--enable-features=NetworkServiceInProcess2']

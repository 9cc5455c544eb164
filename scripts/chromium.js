import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { run } from './install.js'

/** The headless shell comes first: it draws no browser window around each phone, which halves the work of a journey. */
const names = ['chromium-headless-shell', 'chrome-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']

export const findOnPath = name => (process.env.PATH ?? '').split(delimiter).map(folder => join(folder, name)).find(existsSync)

/** The machine's own browser: from the setting CHROMIUM, else from the PATH. */
export const findChromium = () => process.env.CHROMIUM || names.map(findOnPath).find(Boolean)

/** On Debian, as root, it installs Chromium with a Chinese font if there is none, and the other packages that are given. */
export function installChromium(others = []) {
  const missing = [...findChromium() ? [] : ['chromium-headless-shell', 'fonts-noto-cjk'], ...others]
  const canInstall = existsSync('/usr/bin/apt-get') && process.getuid?.() === 0
  if (missing.length && canInstall) {
    console.log(`正在安装 ${missing.join('、')}（约一分钟）……`)
    run('apt-get', ['update', '-qq'])
    run('apt-get', ['install', '-y', '-qq', '--no-install-recommends', ...missing], { env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } })
  }
  if (!findChromium()) {
    console.error('没有找到 Chromium：请安装 Chromium 和中文字体（如 fonts-noto-cjk），或用环境变量 CHROMIUM 指明浏览器的路径')
    process.exit(1)
  }
}

/** Pages are drawn without an imitated graphics card, and with as few processes as is safe. */
export const thriftyFlags = ['--disable-gpu', '--disable-software-rasterizer', '--in-process-gpu', '--enable-features=NetworkServiceInProcess2']

import { existsSync } from 'node:fs'
import { buildApp } from './build.js'
import { findChromium } from './chromium.js'
import { installPackages, run } from './install.js'

/** Journeys need a browser and a font with Chinese characters. */
function findBrowser() {
  if (findChromium()) return
  const canInstall = existsSync('/usr/bin/apt-get') && process.getuid?.() === 0
  if (!canInstall) {
    console.error('没有找到 Chromium：请安装 Chromium 和中文字体（如 fonts-noto-cjk），或用环境变量 CHROMIUM 指明浏览器的路径')
    process.exit(1)
  }
  console.log('正在安装 Chromium 和中文字体（约一分钟）……')
  run('apt-get', ['update', '-qq'])
  run('apt-get', ['install', '-y', '-qq', 'chromium-headless-shell', 'fonts-noto-cjk'], { env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } })
}

// `npm run journeys -- contracts` runs the files whose path holds that word.
installPackages()
findBrowser()
try {
  buildApp()
  run('playwright', ['test', ...process.argv.slice(2)])
}
catch {
  console.error('浏览器测试未通过')
  process.exit(1)
}

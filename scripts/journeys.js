import { existsSync } from 'node:fs'
import { buildApp } from './build.js'
import { findChromium, findOnPath } from './chromium.js'
import { installPackages, run } from './install.js'

/** Journeys need Chromium with a Chinese font; one of them runs on WebKit, which needs a screen to draw on. */
function installBrowsers() {
  const missing = [
    ...findChromium() ? [] : ['chromium-headless-shell', 'fonts-noto-cjk'],
    ...['WebKitWebDriver', 'xvfb-run', 'xauth'].every(findOnPath) ? [] : ['webkit2gtk-driver', 'xvfb', 'xauth'],
  ]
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

/** Filters are matched against whole paths, so an area's name alone would also match a folder above the checkout. */
function toFilter(word, i, words) {
  const isArea = /^\w/.test(word) && existsSync(`tests/${word.split('/')[0]}/`) && !words[i - 1]?.startsWith('-')
  return isArea ? `tests/${word}` : word
}

// `npm run journeys -- contracts` runs that area; any other word, the files whose path holds it.
installPackages()
installBrowsers()
try {
  buildApp()
  run('playwright', ['test', ...process.argv.slice(2).map(toFilter)])
}
catch {
  console.error('浏览器测试未通过')
  process.exit(1)
}

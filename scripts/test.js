import { existsSync } from 'node:fs'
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
  run('apt-get', ['install', '-y', '-qq', 'chromium', 'fonts-noto-cjk'], { env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } })
}

const steps = [
  ['构建', 'vite', 'build', '--logLevel', 'warn'],
  ['类型', 'vue-tsc', '--noEmit'],
  ['代码规范', 'eslint', '.'],
  ['逻辑测试', 'vitest', 'run'],
  ['浏览器测试', 'playwright', 'test'],
]

installPackages()
findBrowser()
for (const [name, ...command] of steps) {
  const start = Date.now()
  console.log(`\n== ${name} ==`)
  try {
    run('npx', command)
  }
  catch {
    console.error(`${name}未通过`)
    process.exit(1)
  }
  console.log(`${name}通过（${Math.round((Date.now() - start) / 1000)} 秒）`)
}

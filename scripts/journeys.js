import { existsSync } from 'node:fs'
import { buildApp } from './build.js'
import { findOnPath, installChromium } from './chromium.js'
import { installPackages, run } from './install.js'

/** One journey runs on WebKit, which needs a screen to draw on. */
const hasWebKit = ['WebKitWebDriver', 'xvfb-run', 'xauth'].every(findOnPath)

/** Filters are matched against whole paths, so an area's name alone would also match a folder above the checkout. */
function toFilter(word, i, words) {
  const isArea = /^\w/.test(word) && existsSync(`tests/${word.split('/')[0]}/`) && !words[i - 1]?.startsWith('-')
  return isArea ? `tests/${word}` : word
}

// `npm run journeys -- contracts` runs that area; any other word, the files whose path holds it.
installPackages()
installChromium(hasWebKit ? [] : ['webkit2gtk-driver', 'xvfb', 'xauth'])
try {
  buildApp()
  run('playwright', ['test', ...process.argv.slice(2).map(toFilter)])
}
catch {
  console.error('浏览器测试未通过')
  process.exit(1)
}

import { installChromium } from './chromium.js'
import { installPackages, run } from './install.js'

installPackages()
installChromium()
try {
  run('node', ['--import', 'tsx', 'tests/bench/main.ts', ...process.argv.slice(2)])
}
catch {
  process.exit(1)
}

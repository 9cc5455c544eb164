import { execFileSync } from 'node:child_process'
import { existsSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { delimiter, resolve } from 'node:path'

// The project's tools are found by name, without the half second that npx takes for each.
process.env.PATH = resolve('node_modules/.bin') + delimiter + process.env.PATH

/** Runs a command of the project with its output on the screen. */
export const run = (command, args, options) => execFileSync(command, args, { stdio: 'inherit', shell: process.platform === 'win32', ...options })

const mark = 'node_modules/.installed'

/** Installs the packages when there are none or the list has changed since. */
export function installPackages() {
  const lock = readFileSync('package-lock.json', 'utf8')
  if (existsSync(mark) && readFileSync(mark, 'utf8') === lock) return
  console.log('正在安装依赖（首次约半分钟）……')
  // An installation that breaks off leaves no mark of an earlier one.
  rmSync(mark, { force: true })
  // "ci" would take the packages away from whatever else runs here.
  run('npm', [existsSync('node_modules') ? 'install' : 'ci', '--no-audit', '--no-fund', '--loglevel=error'])
  writeFileSync(mark, lock)
}

import { spawn } from 'node:child_process'
import { installPackages } from './install.js'

/** Steps run side by side, so each one's output is held back until it has ended. */
function runStep(name, command, ...options) {
  const start = Date.now()
  const step = spawn(command, options, { shell: process.platform === 'win32' })
  let output = ''
  for (const stream of [step.stdout, step.stderr]) stream.on('data', (text) => { output += text })
  return new Promise(resolve => step.on('close', (code) => {
    console.log(`== ${name}${code === 0 ? '通过' : '未通过'}（${Math.round((Date.now() - start) / 1000)} 秒）\n${output}`.trimEnd())
    resolve(code === 0)
  }))
}

/** The type checker keeps nearly all that it allocates, so collecting garbage less often saves a sixth of its time. */
const roomyHeap = ['--max-semi-space-size=128', '--initial-old-space-size=2000']
const typeCheck = ['node_modules/vue-tsc/bin/vue-tsc.js', '--noEmit', '--incremental', '--tsBuildInfoFile', '.cache/types.json']

installPackages()
const results = await Promise.all([
  // The build writes components.d.ts, from which the type checker knows the tags.
  runStep('构建', 'node', 'scripts/build.js')
    .then(isBuilt => isBuilt && runStep('类型', 'node', ...roomyHeap, ...typeCheck)),
  runStep('代码规范', 'eslint', '.', '--cache', '--cache-strategy', 'content', '--cache-location', '.cache/eslint'),
  // Arguments go to the logic tests: `npm run check -- --changed main`.
  runStep('逻辑测试', 'vitest', 'run', '--reporter=dot', '--silent=passed-only', ...process.argv.slice(2)),
])
process.exit(results.every(Boolean) ? 0 : 1)

import { installPackages } from './install.js'

installPackages()
const { spawn } = await import('node:child_process')
const server = spawn(process.execPath, ['--import', 'tsx', 'backend/main.ts', ...process.argv.slice(2)], { stdio: 'inherit' })
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => server.kill(signal))
// A signal to npm ends npm alone.
const parent = process.ppid
setInterval(() => process.ppid === parent || server.kill(), 500)
server.on('exit', code => process.exit(code ?? 0))

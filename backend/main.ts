import { buildApp } from '../scripts/build.js'
import { FileInUse, lockOf } from './core/lock.ts'
import { serveBuilt, serveSource } from './core/web.ts'
import { demoPassword, demoPeople } from './demo/users.ts'
import { startServer } from './server.ts'
import { invitationCode } from './users/loginCalls.ts'

const { PORT = '8080', HOST, DATA_FILE = '.data/world.json', TOKEN_SECONDS } = process.env
const isDevelopment = process.argv.includes('--dev')

const started = await startServer({
  port: Number(PORT),
  host: HOST || undefined,
  dataFile: DATA_FILE || undefined,
  tokenLife: TOKEN_SECONDS ? Number(TOKEN_SECONDS) * 1000 : undefined,
  serveWeb: isDevelopment ? serveSource : () => serveBuilt(),
}).catch((error: NodeJS.ErrnoException) => {
  if (error instanceof FileInUse) {
    const next = Number(PORT) + 1
    console.error(`${error.message}。要再开一个，请同时换端口和数据文件，例如 PORT=${next} DATA_FILE=.data/world-${next}.json npm start`)
    console.error(`如果进程 ${error.pid} 不是后端，${lockOf(error.file)} 就是上次异常退出时留下的，删除它即可启动`)
  }
  else if (error.code === 'EADDRINUSE') console.error(`端口 ${PORT} 已被占用，请换一个，例如 PORT=${Number(PORT) + 1} npm start`)
  else if (error.code === 'ERR_SOCKET_BAD_PORT') console.error(`PORT=${PORT} 不是端口号，请换一个，例如 PORT=9000 npm start`)
  else if (['EADDRNOTAVAIL', 'ENOTFOUND'].includes(error.code!)) console.error(`HOST=${HOST} 不是本机的地址，请换一个，例如 HOST=0.0.0.0 npm start`)
  else throw error
  process.exit(1)
})

// The build takes a while, so a taken port or data file is told before it. Requests wait until it is done.
if (!isDevelopment) {
  console.log('正在构建应用……')
  buildApp()
}

console.log(`
沃垣汇  http://localhost:${PORT}

演示账号（在登录页点“账号密码登录”；登录密码和安全密码均为 ${demoPassword}）
${demoPeople.map(({ phoneNo, name, entName }) => `  ${phoneNo}  ${name}  ${entName}`).join('\n')}

短信验证码、平台审核等外部服务  http://localhost:${PORT}/dev/
新用户的体验邀请码 ${invitationCode}
`)

for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => void started.close().then(() => process.exit(0)))

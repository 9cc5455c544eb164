import { demoPassword, demoPeople } from './users/seed.ts'
import { startServer } from './server.ts'
import { invitationCode } from './users/userCalls.ts'
import { serveBuilt, serveSource } from './core/web.ts'

const { PORT = '8080', DATA_FILE = '.data/world.json', TOKEN_SECONDS } = process.env
const isDevelopment = process.argv.includes('--dev')

const started = await startServer({
  port: Number(PORT),
  dataFile: DATA_FILE || undefined,
  tokenLife: TOKEN_SECONDS ? Number(TOKEN_SECONDS) * 1000 : undefined,
  serveWeb: isDevelopment ? serveSource : () => serveBuilt(),
}).catch((error: NodeJS.ErrnoException) => {
  if (error.code === 'EADDRINUSE') console.error(`端口 ${PORT} 已被占用，请换一个，例如 PORT=${Number(PORT) + 1} npm start`)
  else if (error.code === 'ERR_SOCKET_BAD_PORT') console.error(`PORT=${PORT} 不是端口号，请换一个，例如 PORT=9000 npm start`)
  else throw error
  process.exit(1)
})

console.log(`
沃垣汇  http://localhost:${PORT}

演示账号（密码均为 ${demoPassword}）
${demoPeople.map(({ phoneNo, name, entName }) => `  ${phoneNo}  ${name}  ${entName}`).join('\n')}

短信验证码显示在这里，也可在 http://localhost:${PORT}/dev/sms 查看
新用户的体验邀请码 ${invitationCode}
`)

for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => void started.close().then(() => process.exit(0)))

import { createReadStream, existsSync, statSync } from 'node:fs'
import type { RequestListener, Server } from 'node:http'
import { extname, join, normalize } from 'node:path'
import { demoPassword, demoPeople } from './seed.ts'
import { startServer } from './server.ts'
import { invitationCode } from './services/user.ts'

const { PORT = '8080', DATA_FILE = '.data/world.json', TOKEN_SECONDS } = process.env
const isDevelopment = process.argv.includes('--dev')

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.png': 'image/png',
  '.gif': 'image/gif',
  '.svg': 'image/svg+xml',
  '.json': 'application/json',
  '.mp4': 'video/mp4',
  '.woff2': 'font/woff2',
}

/** The built app. Its parts carry their content in their names, so a browser may keep them. */
function serveBuilt(): RequestListener {
  return (request, response) => {
    const path = normalize(decodeURIComponent(new URL(request.url!, 'http://app').pathname))
    const file = join('dist', path)
    const found = existsSync(file) && statSync(file).isFile() ? file : extname(path) ? undefined : 'dist/index.html'
    if (!found) return void response.writeHead(404).end()
    response.writeHead(200, {
      'content-type': types[extname(found)] ?? 'application/octet-stream',
      'cache-control': path.startsWith('/assets/') ? 'max-age=31536000, immutable' : 'no-cache',
    })
    createReadStream(found).pipe(response)
  }
}

/** The same app with hot reload. */
async function serveSource(server: Server): Promise<RequestListener> {
  const { createServer } = await import('vite')
  const vite = await createServer({ server: { middlewareMode: true, hmr: { server } }, appType: 'spa' })
  return vite.middlewares
}

const started = await startServer({
  port: Number(PORT),
  dataFile: DATA_FILE || undefined,
  tokenLife: TOKEN_SECONDS ? Number(TOKEN_SECONDS) * 1000 : undefined,
  serveWeb: isDevelopment ? serveSource : serveBuilt,
})

console.log(`
沃垣汇  http://localhost:${PORT}

演示账号（密码均为 ${demoPassword}）
${demoPeople.map(({ phoneNo, name, entName }) => `  ${phoneNo}  ${name}  ${entName}`).join('\n')}

短信验证码显示在这里，也可在 http://localhost:${PORT}/dev/sms 查看
新用户的体验邀请码 ${invitationCode}
`)

for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => void started.close().then(() => process.exit(0)))

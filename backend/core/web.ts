import { createReadStream, existsSync, statSync } from 'node:fs'
import type { RequestListener, Server } from 'node:http'
import { extname, join, normalize } from 'node:path'
import { createGzip } from 'node:zlib'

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
export const serveBuilt = (folder = 'dist'): RequestListener => (request, response) => {
  const path = normalize(request.url!.split('?')[0]!)
  const file = join(folder, path)
  const found = existsSync(file) && statSync(file).isFile() ? file : extname(path) ? undefined : join(folder, 'index.html')
  if (!found) return void response.writeHead(404).end()
  const isPacked = /\.(html|js|css|svg|json)$/.test(found) && /\bgzip\b/.test(String(request.headers['accept-encoding']))
  response.writeHead(200, {
    'content-type': types[extname(found)] ?? 'application/octet-stream',
    'cache-control': path.startsWith('/assets/') ? 'max-age=31536000, immutable' : 'no-cache',
    ...isPacked && { 'content-encoding': 'gzip' },
  })
  const content = createReadStream(found)
  if (isPacked) content.pipe(createGzip()).pipe(response)
  else content.pipe(response)
}

/** The same app with hot reload. */
export async function serveSource(server: Server): Promise<RequestListener> {
  const { createServer } = await import('vite')
  const vite = await createServer({ server: { middlewareMode: true, hmr: { server } }, appType: 'spa' })
  return vite.middlewares
}

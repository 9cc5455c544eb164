/*
 * Serves the app's pages in one of two ways: finished files from `dist`, or the sources through
 * Vite. Both give the caller a request listener.
 */
import { createReadStream, existsSync, statSync } from 'node:fs'
import type { RequestListener, Server } from 'node:http'
import { extname, join, normalize } from 'node:path'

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
export const serveBuilt = (): RequestListener => (request, response) => {
  const path = normalize(decodeURIComponent(new URL(request.url!, 'http://app').pathname))
  const file = join('dist', path)
  // A path without an extension is taken for a route inside the app: `/votes/7` gets the index
  // page, while a missing `/logo.png` gets a 404.
  const found = existsSync(file) && statSync(file).isFile() ? file : extname(path) ? undefined : 'dist/index.html'
  if (!found) return void response.writeHead(404).end()
  response.writeHead(200, {
    'content-type': types[extname(found)] ?? 'application/octet-stream',
    'cache-control': path.startsWith('/assets/') ? 'max-age=31536000, immutable' : 'no-cache',
  })
  createReadStream(found).pipe(response)
}

/** The same app with hot reload. */
export async function serveSource(server: Server): Promise<RequestListener> {
  // Imported on demand, so serving the built app does not load Vite. Hot reload shares the given
  // server and needs no port of its own.
  const { createServer } = await import('vite')
  const vite = await createServer({ server: { middlewareMode: true, hmr: { server } }, appType: 'spa' })
  return vite.middlewares
}

import { createReadStream, statSync } from 'node:fs'
import type { RequestListener, Server } from 'node:http'
import { extname, join, resolve, sep } from 'node:path'
import { pipeline } from 'node:stream/promises'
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
  '.wasm': 'application/wasm',
}

const isFile = (path: string) => !!statSync(path, { throwIfNoEntry: false })?.isFile()

/** The file under `root` that a request asks for. A path without an extension is one of the app's pages. */
function findFile(root: string, target: string): string | undefined {
  try {
    const file = join(root, decodeURIComponent(new URL(target, 'http://localhost').pathname))
    if (!file.startsWith(root + sep)) return undefined
    return (extname(file) ? [file] : [file, join(root, 'index.html')]).find(isFile)
  }
  catch {
    // The target is no valid address or no valid path.
    return undefined
  }
}

/** Serves the built app. The names under /assets/ hold a hash of their content, so a browser may keep those files. */
export const serveBuilt = (folder = 'dist'): RequestListener => (request, response) => {
  const root = resolve(folder)
  const file = findFile(root, request.url!)
  if (!file) return void response.writeHead(404).end()
  const isPacked = /\.(html|js|css|svg|json|wasm)$/.test(file) && /\bgzip\b/.test(String(request.headers['accept-encoding']))
  response.writeHead(200, {
    'content-type': types[extname(file)] ?? 'application/octet-stream',
    'cache-control': file.startsWith(join(root, 'assets', sep)) ? 'max-age=31536000, immutable' : 'no-cache',
    ...isPacked && { 'content-encoding': 'gzip' },
  })
  const content = createReadStream(file)
  const sending = isPacked ? pipeline(content, createGzip(), response) : pipeline(content, response)
  // A new build may remove the file meanwhile, or the browser may leave; the pipeline has closed the response then.
  sending.catch(() => {})
}

/** Serves the same app with hot reload. */
export async function serveSource(server: Server): Promise<RequestListener> {
  const { createServer } = await import('vite')
  const vite = await createServer({ server: { middlewareMode: true, hmr: { server } }, appType: 'spa' })
  return vite.middlewares
}

import { randomUUID } from 'node:crypto'
import { createWriteStream, mkdirSync } from 'node:fs'
import { extname, join } from 'node:path'
import { pipeline } from 'node:stream/promises'
import files from '@fastify/static'
import type { FastifyRequest } from 'fastify'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'

/** What people send: pictures, videos, voice and documents. */
export function fileCalls(api: Api): void {
  const { server } = api
  const folder = join(process.cwd(), '.data', 'files')

  async function keepFile(request: FastifyRequest): Promise<string> {
    const file = await request.file()
    if (!file) throw new Refusal('没有收到文件')
    const name = `${randomUUID()}${extname(file.filename).toLowerCase().replace(/[^.\w]/g, '')}`
    await pipeline(file.file, createWriteStream(join(folder, name)))
    return `${request.protocol}://${request.headers.host}/files/${name}`
  }

  api.post('/im/file/upload', ({ request }) => keepFile(request))
  api.post('/im/image/upload', async ({ request }) => {
    const originUrl = await keepFile(request)
    return { originUrl, thumbUrl: originUrl }
  })
  api.post('/im/video/upload', async ({ request }) => ({ videoUrl: await keepFile(request), coverUrl: '' }))

  mkdirSync(folder, { recursive: true })
  void server.register(files, {
    root: folder,
    prefix: '/files/',
    decorateReply: false,
    setHeaders(reply, path) {
      reply.header('x-content-type-options', 'nosniff')
      // Anything else is only ever saved: an uploaded page must not run here.
      if (!/\.(png|jpe?g|gif|webp|mp4|webm|mp3|pdf)$/.test(path)) reply.header('content-type', 'application/octet-stream')
    },
  })
}

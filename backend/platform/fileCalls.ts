import { mkdirSync } from 'node:fs'
import files from '@fastify/static'
import type { Api } from '../core/api.ts'
import { filesFolder, keepUpload } from './files.ts'

/** What people send: pictures, videos, voice and documents. */
export function fileCalls(api: Api): void {
  function answerUpload(path: string, toAnswer: (url: string) => unknown) {
    api.route('POST', path, async request => toAnswer((await keepUpload(api, request)).url))
  }
  answerUpload('/im/file/upload', url => url)
  answerUpload('/im/image/upload', url => ({ originUrl: url, thumbUrl: url }))
  answerUpload('/im/video/upload', url => ({ videoUrl: url, coverUrl: '' }))

  mkdirSync(filesFolder, { recursive: true })
  void api.server.register(files, {
    root: filesFolder,
    prefix: '/files/',
    decorateReply: false,
    setHeaders(reply, path) {
      reply.header('x-content-type-options', 'nosniff')
      // Other types are only offered for saving, so that an uploaded page can't run on this origin.
      if (!/\.(png|jpe?g|gif|webp|mp4|webm|mp3|pdf)$/.test(path)) reply.header('content-type', 'application/octet-stream')
    },
  })
}

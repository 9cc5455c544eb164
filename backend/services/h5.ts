import { resolve } from 'node:path'
import files from '@fastify/static'
import type { FastifyInstance, FastifyReply } from 'fastify'
import type { Api } from '../api.ts'

export const page = (title: string, content: string) => `<!doctype html>
<html lang="zh-Hans">
<meta charset="utf-8"><meta name="viewport" content="width=device-width, initial-scale=1">
<title>${title}</title>
<style>
  body { margin: 0 auto; max-width: 640px; padding: 16px; color: #222; font: 15px/1.7 -apple-system, "PingFang SC", "Noto Sans CJK SC", sans-serif; }
  summary { padding: 14px 0; border-bottom: 1px solid #ececf0; font-weight: 600; cursor: pointer; }
</style>
${content}`

/** The pages of the web front end that the app shows or leads to. */
export function h5Service({ world }: Api, server: FastifyInstance): void {
  const agreements = world.table('agreements')
  const send = (reply: FastifyReply, html: string) => reply.type('text/html; charset=utf-8').send(html)

  server.get('/h5/agreement-list', (_request, reply) => send(reply, page('协议', agreements.all().map(({ name, contents }) => `<details><summary>《${name}》</summary>${contents}</details>`).join(''))))
  void server.register(files, { root: resolve('backend/videos'), prefix: '/h5/videos/' })
  /** The link of a space's card leads into the app, which in a browser reads it from its own address. */
  server.get('/h5/openApp', (request, reply) => {
    const { params } = request.query as { params?: string }
    const content = world.table('qrContents').get(params)?.qrContent
    const link = `woyuan://pages/qrcode-page/qrcode-page?${content}&timestamp=${Date.now()}`
    return reply.redirect(content?.startsWith('type=2&') ? `/?launch=${encodeURIComponent(link)}` : '/h5/download')
  })
  server.get('/h5/download', (_request, reply) => send(reply, page('下载沃垣汇', '<p>这里是开发环境，已是最新版本。</p>')))
}

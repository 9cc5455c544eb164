import { resolve } from 'node:path'
import files from '@fastify/static'
import type { FastifyReply } from 'fastify'
import { QrType } from '@/api/qrCode'
import type { Api } from '../core/api.ts'
import { html, Html, page, standInPage } from '../core/html.ts'
import { currentAgreements } from './agreements.ts'
import { readSharedContent, toLaunchAddress } from './links.ts'

/** The pages of the web front end that the app shows or leads to. */
export function h5Pages(api: Api): void {
  const { world, server } = api
  const send = (reply: FastifyReply, text: string) => reply.type('text/html; charset=utf-8').send(text)

  server.get('/h5/agreement-list', (_request, reply) => send(reply, page('协议', html`${currentAgreements(api).map(({ name, contents }) => html`<details><summary>《${name}》</summary>${new Html(contents)}</details>`)}`)))
  void server.register(files, { root: resolve('backend/platform/videos'), prefix: '/h5/videos/' })
  /** The link of a space's card leads into the app. */
  server.get('/h5/openApp', (request, reply) => {
    const content = readSharedContent(api, request)
    const isSpace = content.get('type') === QrType.SPACE
    return reply.redirect(isSpace ? toLaunchAddress('pages/qrcode-page/qrcode-page', Object.fromEntries(content)) : '/h5/download')
  })
  server.get('/h5/ent-auth-letter', (_request, reply) => send(reply, standInPage('企业认证授权书', html`
    <p>兹授权＿＿＿＿（身份证号＿＿＿＿＿＿＿＿）代表本单位办理企业数字空间的认证，并担任该空间的授权人。</p>
    <p>单位名称（加盖公章）：＿＿＿＿＿＿＿＿</p><p>日期：＿＿＿＿年＿＿月＿＿日</p>`)))
  server.get('/h5/wx-auth-letter', (_request, reply) => send(reply, standInPage('业务办理授权函', html`
    <p>兹授权＿＿＿＿（身份证号＿＿＿＿＿＿＿＿）作为本单位的经办人，办理微信收款的实名及核验。</p>
    <p>单位名称（加盖公章）：＿＿＿＿＿＿＿＿</p><p>日期：＿＿＿＿年＿＿月＿＿日</p>`)))
  /** The link of a person's card shows the person in the app. */
  server.get<{ Querystring: { qrCode?: string } }>('/h5/addFriend', ({ query }, reply) => {
    const user = world.table('users').find(({ did, deleted }) => !!did && did === query.qrCode && !deleted)
    return reply.redirect(user ? toLaunchAddress('pages/common/kz-user-info', { id: String(user.id) }) : '/h5/download')
  })
  server.get('/h5/download', (_request, reply) => send(reply, page('下载沃垣汇', html`<p>这里是开发环境，已是最新版本。</p>`)))
}

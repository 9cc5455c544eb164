import { randomUUID } from 'node:crypto'
import qrcode from 'qrcode'
import { activateAuthCode } from '@/api/login'
import { MINUTE } from '@/common/date'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { html, Html, page } from '../core/html.ts'
import { read } from '../core/read.ts'

const codeLife = 5 * MINUTE

/** The web console's sign-in page: it shows a code and is signed in by whoever scans it. */
export function consoleCalls(api: Api): void {
  const { server } = api
  const codes = api.world.table('authCodes')
  const users = api.world.table('users')

  server.get('/pc/', (_request, reply) => reply.redirect(`/pc/login?authCode=${codes.add({ code: randomUUID(), time: Date.now() }).code}`))

  server.get<{ Querystring: { authCode?: string } }>('/pc/login', async ({ query, protocol, host }, reply) => {
    const row = codes.find(({ code }) => code === query.authCode)
    if (!row) return reply.redirect('/pc/')
    const user = users.get(row.userId)
    const code = await qrcode.toString(`${protocol}://${host}/pc/login?type=1&authCode=${row.code}`, { type: 'svg', width: 240 })
    return reply.type('text/html; charset=utf-8').send(page('网页端登录', user
      ? html`<h1>已登录：${user.nickName}</h1>`
      : html`<meta http-equiv="refresh" content="2"><h1>请用手机扫码登录</h1>${new Html(code)}`))
  })

  /** A code signs in once, and only soon after it was shown. */
  api.answer(activateAuthCode, { authCode: read.words(100) }, (user, { authCode }) => {
    const row = codes.find(({ code, time, userId }) => code === authCode && !userId && Date.now() - time < codeLife)
    if (!row) throw new Refusal('登录码已失效')
    row.userId = user.id
    return true
  })
}

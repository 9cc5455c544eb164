import { randomUUID } from 'node:crypto'
import { getQrRecord, insertQrRecord } from '@/api/qrCode'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'

/** What printed and shared codes stand for. */
export function qrCodeCalls(api: Api): void {
  const contents = api.world.table('qrContents')

  api.answer(insertQrRecord, { qrContent: read.words(2000) }, (_user, { qrContent }) => {
    const content = contents.find(known => known.qrContent === qrContent) ?? contents.add({ token: randomUUID().replaceAll('-', ''), qrContent })
    return content.token
  })

  api.answer(getQrRecord, { id: read.text(100) }, (_user, { id }) => {
    const content = contents.find(({ token }) => token === id)
    if (!content) throw new Refusal('二维码已失效')
    return { id, qrContent: content.qrContent }
  })
}

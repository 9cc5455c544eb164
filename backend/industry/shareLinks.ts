import { QrType } from '@/api/qrCode'
import type { Api } from '../core/api.ts'

/** For each path of a shared link: the type of its stored content, and the page of the app that shows it. */
const sharedPages = {
  'lq-pro': [QrType.PROJECT_LEAD, 'pages/leilan/pro-list/improve-pro-info-detail'],
  economy: [QrType.ECONOMY_ENTITY, 'pages/leilan/economy/economyDetail'],
  'opportunities-details': [QrType.OPPORTUNITY, 'pages/leilan/trading-opportunities/opportunities-details'],
}

/** A shared link leads into the app, which in a browser reads its launch link from its own address. */
export function shareLinks({ server, world }: Api): void {
  for (const [path, [type, page]] of Object.entries(sharedPages)) {
    server.get<{ Querystring: { params?: string } }>(`/h5/${path}`, ({ query }, reply) => {
      const content = new URLSearchParams(world.table('qrContents').find(({ token }) => token === query.params)?.qrContent)
      if (content.get('type') !== type) return reply.redirect('/h5/download')

      const given = [...content].filter(([name]) => ['id', 'status', 'spaceId', 'industryId'].includes(name))
      const link = `woyuan://${page}?${new URLSearchParams(given)}&isFrom=h5&timestamp=${Date.now()}`
      return reply.redirect(`/?launch=${encodeURIComponent(link)}`)
    })
  }
}

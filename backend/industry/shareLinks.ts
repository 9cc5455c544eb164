import { QrType } from '@/api/qrCode'
import type { Api } from '../core/api.ts'
import { readSharedContent, toLaunchAddress } from '../platform/links.ts'

/** For each path of a shared link: the type of its stored content, and the page of the app that shows it. */
const sharedPages = {
  'lq-pro': [QrType.PROJECT_LEAD, 'pages/leilan/pro-list/improve-pro-info-detail'],
  economy: [QrType.ECONOMY_ENTITY, 'pages/leilan/economy/economyDetail'],
  'opportunities-details': [QrType.OPPORTUNITY, 'pages/leilan/trading-opportunities/opportunities-details'],
} as const

/** The links of the share sheet, which lead into the app. */
export function shareLinks(api: Api): void {
  for (const [path, [type, page]] of Object.entries(sharedPages)) {
    api.server.get(`/h5/${path}`, (request, reply) => {
      const content = readSharedContent(api, request)
      if (content.get('type') !== type) return reply.redirect('/h5/download')

      const given = [...content].filter(([name]) => ['id', 'status', 'spaceId', 'industryId'].includes(name))
      return reply.redirect(toLaunchAddress(page, Object.fromEntries(given)))
    })
  }
}

/*
 * Types the query of the QR code page, which needs at least the card's origin and an `opeId`.
 */
import type { Id } from '@/common/call'
import type { CardOrigin } from '@/utils/cardOrigin'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/qrcode-page/qrcode-page': { isFrom: CardOrigin, opeId: Id, spaceId?: Id, spaceType?: Id, qrCode?: string, rootOpeId?: Id }
  }
}

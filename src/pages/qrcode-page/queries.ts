import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/qrcode-page/qrcode-page': { isFrom: 0 | 1 | 'h5', opeId: Id, spaceId?: Id, spaceType?: Id, qrCode?: string, rootOpeId?: Id }
  }
}

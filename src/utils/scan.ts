import { getQrRecord, QrType } from '@/api/qrCode'
import { tellFailure } from '@/common/failures'
import { openLink, openPage, pageLink, preloadPage, whileHere, type Query } from '@/platform/navigation'
import { getNetworkType } from '@/platform/network'
import { scanCode } from '@/platform/scanner'
import { CardOrigin } from './cardOrigin'
import { readCardCode } from './didCard'

/** The purpose of a scan: to open whatever the code stands for, or to find a space to join. */
export const ScanAim = { ANY: 0, JOIN: 2 } as const
export type ScanAim = typeof ScanAim[keyof typeof ScanAim]

/** Parses the query of a link. A QR record holds either a link or a bare query. */
export function parseQueryParams(text: string): Query {
  return Object.fromEntries(new URLSearchParams(text.replace(/^[^=?]*(\?|$)/, '').replace(/#.*$/, '')))
}

/** The link to the page that shows what a QR record holds. */
export function findScannedPage(content: Query, aim: ScanAim): string | undefined {
  const { type, id = '', userId = '', opeId = '', spaceId, spaceType, qrCode, rootOpeId, status, industryId } = content
  if (!type) return pageLink('pages/no-content/no-content')
  // Shared things open their page whatever the scan was for.
  const shared = { isFrom: 'h5', id } as const
  if (type === QrType.CIRCLE) return pageLink('pages/circle/circle-home/index', shared)
  if (type === QrType.OPPORTUNITY) return pageLink('pages/leilan/trading-opportunities/opportunities-details', shared)
  if (type === QrType.PROJECT_LEAD) return pageLink('pages/leilan/pro-list/improve-pro-info-detail', shared)
  if (type === QrType.ECONOMY_ENTITY) return pageLink('pages/leilan/economy/economyDetail', { ...shared, status, spaceId, industryId })
  const isFrom = aim === ScanAim.JOIN ? CardOrigin.LINK : CardOrigin.SCAN
  if (type === QrType.SPACE) return pageLink('pages/qrcode-page/qrcode-page', { isFrom, spaceId, opeId, spaceType, qrCode, rootOpeId })
  if (aim === ScanAim.JOIN) return pageLink('pages/no-content/no-content', { type: aim })
  if (type === QrType.PERSON) return pageLink('pages/common/kz-user-info', { id: userId })
}

/** Opens what a link or a personal card stands for. Other codes are ignored. */
async function openCode(text: string, aim: ScanAim) {
  const card = readCardCode(text)
  if (!card && !/^https?:\/\//i.test(text)) return
  // The query may hold a sign-in code, so it is not logged.
  console.log('at utils/scan: 条码内容：', text.split('?')[0])
  const { type, authCode = '', params }: Query = card ? { params: card } : parseQueryParams(text)
  if (type === QrType.CONSOLE_LOGIN) return openPage('pages/scan-login/scan-login', { authCode })
  const record = params ? await whileHere(getQrRecord({ id: params })) : undefined
  const target = findScannedPage(parseQueryParams(record?.qrContent ?? ''), aim)
  if (target) await openLink(target)
}

preloadPage('pages/no-internet/no-internet')

async function readCode(aim: ScanAim): Promise<string> {
  const type = getNetworkType()
  console.log('at utils/scan: 当前网络类型：', type)
  if (type !== 'none') return scanCode()
  await openPage('pages/no-internet/no-internet', { aim })
  return ''
}

let reading: Promise<string> | undefined

/** Scans a code and opens what it stands for. */
export async function scanWithNetworkCheck(aim: ScanAim = ScanAim.ANY): Promise<void> {
  if (reading) return
  reading = readCode(aim).finally(() => { reading = undefined })
  try {
    await openCode(await reading, aim)
  }
  catch (reason) {
    tellFailure(reason)
  }
}

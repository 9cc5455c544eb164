import { getQrRecord } from '@/api/qrCode'
import type { PagePath } from '@/pages'
import { openPage, preloadPage, whileHere, type Query, type QueryValues } from '@/platform/navigation'
import { getNetworkType } from '@/platform/network'
import { scanCode } from '@/platform/scanner'
import { getStorage, setStorage } from '@/platform/storage'
import { readCardCode } from './didCard'

/** What is looked for: 0 whatever the code stands for, 2 a space to join. */
export type ScanAim = 0 | 2

/** The query of a link. What a QR record holds is such a link or the bare query. */
export function parseQueryParams(text: string): Query {
  return Object.fromEntries(new URLSearchParams(text.replace(/^[^=?]*(\?|$)/, '').replace(/#.*$/, '')))
}

interface Target { path: PagePath, query?: QueryValues }

const pick = (content: Query, ...names: string[]): QueryValues => Object.fromEntries(names.map(name => [name, content[name]]))

/** These open their page whatever the scan was for. */
const shared: Record<string, [PagePath, ...names: string[]]> = {
  8: ['pages/circle/circle-home/index', 'id'],
  'trading-opportunities': ['pages/leilan/trading-opportunities/opportunities-details', 'id'],
  'lq-pro': ['pages/leilan/pro-list/improve-pro-info-detail', 'id'],
  economy: ['pages/leilan/economy/economyDetail', 'id', 'status', 'spaceId', 'industryId'],
}

/** The page that shows what a QR record holds. */
export function findTarget(content: Query, aim: ScanAim): Target | undefined {
  const { type } = content
  if (!type) return { path: 'pages/no-content/no-content' }
  if (Object.hasOwn(shared, type)) {
    const [path, ...names] = shared[type]!
    return { path, query: { isFrom: 'h5', ...pick(content, ...names) } }
  }
  if (type === '2') {
    const space = pick(content, 'spaceId', 'opeId', 'spaceType', 'qrCode', 'rootOpeId')
    return { path: 'pages/qrcode-page/qrcode-page', query: { isFrom: aim === 2 ? 'h5' : 0, ...space } }
  }
  if (aim === 2) return { path: 'pages/no-content/no-content', query: { type: 2 } }
  if (type === '3') return { path: 'pages/common/kz-user-info', query: { id: content.userId } }
}

/** Opens what a link or someone's card stands for. Other codes are none of the app's. */
async function openCode(text: string) {
  const card = readCardCode(text)
  if (!card && !/^https?:\/\//i.test(text)) return
  // The query may hold what signs somebody in.
  console.log('at utils/scan: 条码内容：', text.split('?')[0])
  const { type, authCode, params }: Query = card ? { params: card } : parseQueryParams(text)
  if (type === '1') return openPage('pages/scan-login/scan-login', { authCode })
  const record = params ? await whileHere(getQrRecord(params)) : undefined
  const target = findTarget(parseQueryParams(record?.qrContent ?? ''), getStorage('needQrcodeType') === 2 ? 2 : 0)
  if (target) await openPage(target.path, target.query)
}

preloadPage('pages/no-internet/no-internet')

async function readCode(): Promise<string> {
  const type = getNetworkType()
  console.log('at utils/scan: 当前网络类型：', type)
  if (type !== 'none') return scanCode()
  await openPage('pages/no-internet/no-internet')
  return ''
}

let reading: Promise<string> | undefined

/** Scans a code and opens what it stands for. */
export async function scanWithNetworkCheck(aim: ScanAim = 0): Promise<void> {
  if (reading) return
  setStorage('needQrcodeType', aim)
  reading = readCode().finally(() => { reading = undefined })
  try {
    await openCode(await reading)
  }
  catch (reason) {
    // The request layer has told the user.
    console.log('at utils/scan: 扫码失败', reason)
  }
}

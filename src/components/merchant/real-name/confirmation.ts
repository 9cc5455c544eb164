import type { AlipayRealName } from '@/api/realName'
import type { Banner } from '../../kit/state-banner/tones'

/** What the page of the steps after the review shows. */
export interface Confirmation {
  title: string
  banner?: Banner
  merchantName: string
  entTypeName: string
  /** The heading of the step that is due. */
  step?: string
  /** Who is asked to scan; nobody once all steps are done. */
  contactName?: string
  /** The address of the code's picture. */
  code?: string
  subMerchantNos: string[]
  /** The advice under the code. A card that has it can be saved as a picture. */
  advice?: string
}

export const adviceFor = (app: string): string => `可截图或保存图片发送给实名认证时的联系人（法定代表人/经营者或经办人）。按照${app}步骤进行。`

/** The confirmation code as the address of a picture, from any of the forms in which a record holds it. */
export async function toCodePicture({ qrCode, qrCodeUrl }: Pick<AlipayRealName, 'qrCode' | 'qrCodeUrl'>): Promise<string | undefined> {
  if (!qrCode) return qrCodeUrl
  if (qrCode.startsWith('http')) return (await import('qrcode')).toDataURL(qrCode, { margin: 1, scale: 12 })
  return qrCode.startsWith('data:image') ? qrCode : `data:image/png;base64,${qrCode}`
}

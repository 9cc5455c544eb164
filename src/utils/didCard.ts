import { insertQrRecord, QrType } from '@/api/qrCode'
import { appConfig } from '@/common/config'

export const toCardLink = ({ did }: { did?: string }): string => `${appConfig.H5_URL}addFriend?qrCode=${did}&type=${QrType.PERSON}`

/** Creates the text of a person's QR code: the id of a stored link, with a mark by which the app recognises it. */
export async function createCardCode({ did, id }: { did?: string, id?: number }): Promise<string> {
  const code = await insertQrRecord({ qrContent: `${toCardLink({ did })}&userId=${id}` })
  return JSON.stringify({ isWoyuan: 1, code })
}

/** The id of the stored link that a person's QR code names; nothing for any other code. */
export function readCardCode(text: string): string | undefined {
  try {
    const { isWoyuan, code } = JSON.parse(text)
    if (Number(isWoyuan) === 1 && code) return String(code)
  }
  catch { /* Other codes hold any text. */ }
}

/*
 * Turns a scanned text into the DID of a person's card, or into the reason why it can't be used.
 * The text yields a card code, the code a stored record, and the link in that record the type and
 * the DID.
 */
import { getQrRecord, QrType } from '@/api/qrCode'
import { readCardCode } from '@/utils/didCard'
import { parseQueryParams } from '@/utils/scan'

const isLink = (text = '') => /^https?:\/\//i.test(text)

export type ScannedCard = { did: string } | { fault: 'notPersonalCard' | 'unknownCode' | 'badLink' }

/** Whose personal card a scanned text is. The card's link is only read, never opened. */
export async function readScannedCard(text: string): Promise<ScannedCard> {
  if (isLink(text)) return { fault: 'notPersonalCard' }
  const id = readCardCode(text)
  const record = id ? await getQrRecord({ id }).catch(() => undefined) : undefined
  // Undefined means an unreadable code or a failed request. A null record goes on to the next
  // check and counts as a bad link.
  if (record === undefined) return { fault: 'unknownCode' }
  if (!record || !isLink(record.qrContent)) return { fault: 'badLink' }

  const { type, qrCode = '' } = parseQueryParams(record.qrContent)
  if (type === QrType.PERSON) return { did: qrCode }
  // A link that names another type is some other card; one without a type is not known at all.
  return { fault: type ? 'notPersonalCard' : 'unknownCode' }
}

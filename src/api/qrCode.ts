import { call, type Id } from '@/common/call'

/** What a printed or shared code stands for. The code itself holds only the record's id. */
export interface QrRecord { id: Id, qrContent: string }

/** The `type` in the query of a scanned link or of a record's content. */
export const QrType = {
  CONSOLE_LOGIN: '1',
  SPACE: '2',
  PERSON: '3',
  CIRCLE: '8',
  OPPORTUNITY: 'trading-opportunities',
  PROJECT_LEAD: 'lq-pro',
  ECONOMY_ENTITY: 'economy',
} as const

export const getQrRecord = call.get<{ id: string }, QrRecord | null>('/zanth-core-biz/qrCodeInfo/get/:id')
/** Answers with the id of the new record. */
export const insertQrRecord = call.post<{ qrContent: string }, Id>('/zanth-core-biz/qrCodeInfo/insert')

import { get, path, post } from '@/common/request'

/** What a printed or shared code stands for. The code itself holds only the record's id. */
export interface QrRecord { id: number, qrContent: string }

export const getQrRecord = (id: string) => get<QrRecord | null>(path`/v1-zanth/zanth-core-biz/qrCodeInfo/get/${id}`)
/** Answers with the id. */
export const insertQrRecord = (qrContent: string) => post<number>('/v1-zanth/zanth-core-biz/qrCodeInfo/insert', { qrContent })

import { call, type Paging, type Rows } from '@/common/call'

/** A merchant category: the line of business as the card networks number it. */
export interface MccItem { mcc: string, mccName: string }

export const findMccPage = call.post<Paging & { mccCode?: string, mccName?: string }, Rows<MccItem>>('/zanth-system/app/industry/payConfig/findMccPageList')

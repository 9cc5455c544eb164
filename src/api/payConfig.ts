import { call, type Id, type Paging, type Rows } from '@/common/call'

/** A merchant category: the line of business as the card networks number it. */
export interface MccItem { mcc: string, mccName: string }

/** A node of WeChat's own categories. Only those of the third level have a code. */
export interface WxCategory { mccName: string, mcc?: string, children?: WxCategory[] }

export interface Bank { bankName: string }

/** The fee in percent for one way in which a payer starts a payment. */
export interface SceneRate { appSceneName: string, sceneRate: string }

/** The banks and fees of the payments in one industry. */
export interface IndustryPayConfig {
  wyPersonPayBank?: Bank[]
  wyEntPayBank?: Bank[]
  /** In percent. */
  wyPersonPayServiceRate?: string
  /** In yuan for each payment, despite its name. */
  wyEntPayServiceRate?: string
  wxPaySceneRate?: SceneRate[]
}

/** A document that the provider wants to see. `filePath` is the address of its picture, once there is one. */
export interface SupplementFile { fileCode: string, fileName: string, filePath?: string }
export interface OnlineBusinessType { mccCode: string, mccName: string, mccfile?: SupplementFile[] }

export const DictType = { MERCHANT_BUSINESS: 'huifu_bustype_mode' } as const
export type DictType = typeof DictType[keyof typeof DictType]
export interface DictItem { dictCode: string, dictValue: string }

export const getDictionary = call.post<{ dictType: DictType }, DictItem[]>('/zanth-core-biz/enum-dict/list')
export const getPayConfig = call.get<{ industryId: Id }, IndustryPayConfig>('/zanth-system/app/industry/payConfig/:industryId')
export const getWxCategories = call.get<void, WxCategory[]>('/zanth-system/app/industry/payConfig/findWxMccTree')
export const getOnlineBusinessTypes = call.post<{ industryId: Id }, { mccList?: OnlineBusinessType[] }>('/zanth-system/app/industry/payConfig/searchMccPayConf')
export const findMccPage = call.post<Paging & { mccCode?: string, mccName?: string }, Rows<MccItem>>('/zanth-system/app/industry/payConfig/findMccPageList')

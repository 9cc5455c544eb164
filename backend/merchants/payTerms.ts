/*
 * Holds the fixed payment terms and choice lists of the development back end: banks, rates,
 * business types and the files that an online business has to show. Nothing here depends on a
 * merchant or changes by itself.
 */
import type { DictItem, IndustryPayConfig, OnlineBusinessType } from '@/api/payConfig'

/**
 * Splits at single spaces, so 'A B' becomes [{ bankName: 'A' }, { bankName: 'B' }]. A doubled
 * space would add a bank without a name.
 */
const toBanks = (names: string) => names.split(' ').map(bankName => ({ bankName }))

/** Every industry of the development back end has the same terms. */
export const payConfig = {
  wyPersonPayBank: toBanks('中国工商银行 中国农业银行 中国银行 中国建设银行 交通银行 中国邮政储蓄银行 招商银行 浦发银行 中信银行 兴业银行 平安银行 上海银行'),
  wyEntPayBank: toBanks('中国工商银行 中国农业银行 中国银行 中国建设银行 交通银行 招商银行 浦发银行 中国民生银行'),
  wyPersonPayServiceRate: '0.20',
  wyEntPayServiceRate: '10.00',
  wxPaySceneRate: [
    { appSceneName: '线下扫码', sceneRate: '0.28' },
    { appSceneName: '公众号支付', sceneRate: '0.60' },
    { appSceneName: '小程序支付', sceneRate: '0.60' },
  ],
} satisfies IndustryPayConfig

export const merchantBusinessTypes: DictItem[] = [
  { dictCode: '01', dictValue: '实物商品销售' },
  { dictCode: '02', dictValue: '工程与技术服务' },
  { dictCode: '03', dictValue: '商业与生活服务' },
  { dictCode: '04', dictValue: '软件与数字内容' },
]

/**
 * One object shared by two business types below; changing it changes both.
 */
const premises = { fileCode: 'PREMISES', fileName: '经营场所照片' }

/**
 * An empty mccfile means that no file is listed for that type.
 */
export const onlineBusinessTypes: OnlineBusinessType[] = [
  { mccCode: 'GOODS', mccName: '设备与材料采购', mccfile: [premises, { fileCode: 'INVOICE', fileName: '近三个月的销售发票' }] },
  { mccCode: 'WORKS', mccName: '工程建设', mccfile: [premises, { fileCode: 'QUALIFICATION', fileName: '建筑业企业资质证书' }] },
  { mccCode: 'FREIGHT', mccName: '物流运输', mccfile: [{ fileCode: 'TRANSPORT', fileName: '道路运输经营许可证' }] },
  { mccCode: 'ADVICE', mccName: '咨询与设计', mccfile: [] },
]

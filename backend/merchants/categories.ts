/*
 * Holds two selections of business categories, a flat list and a tree of three levels for WeChat.
 * Both are written as plain objects from code to name and turned into lists of records when the
 * module loads, with the codes as strings.
 */
import type { MccItem, WxCategory } from '@/api/payConfig'

/** A selection of the merchant categories. The provider's own list has thousands. */
export const categories: MccItem[] = Object.entries({
  1520: '工程总承包',
  1731: '电气工程',
  1799: '其他专业工程',
  2741: '出版与印刷',
  4214: '货物运输',
  4225: '仓储服务',
  4722: '旅行社',
  4814: '电信服务',
  4900: '电力、燃气与供水',
  5039: '建筑材料批发',
  5045: '计算机及外围设备批发',
  5046: '商用设备批发',
  5051: '金属材料批发',
  5065: '电气零件和设备批发',
  5085: '工业用品批发',
  5111: '办公用品批发',
  5169: '化工产品批发',
  5311: '百货商店',
  5411: '超市与便利店',
  5812: '餐饮',
  5970: '工艺美术品',
  7011: '住宿',
  7311: '广告服务',
  7333: '商业摄影与设计',
  7372: '软件开发与系统集成',
  7392: '管理咨询',
  7394: '设备租赁',
  7399: '其他商业服务',
  7699: '设备维修',
  8111: '法律服务',
  8299: '教育培训',
  8734: '检测与认证',
  8911: '建筑与工程设计',
  8931: '会计与审计',
}).map(([mcc, mccName]) => ({ mcc, mccName }))

/**
 * Object keys that are whole numbers come out in ascending order, whatever order they are written
 * in: 5065, 5251, 5211 becomes 5065, 5211, 5251. The named groups keep their written order. An
 * order carries only the code of a leaf, so a code should occur once in the whole tree.
 */
const wxTree = {
  线下零售: {
    工业品: { 5065: '电气设备与配件', 5251: '五金工具', 5211: '建材家装' },
    日用百货: { 5411: '便利店', 5943: '文具与办公用品' },
    数码家电: { 5722: '家用电器', 5732: '数码产品' },
  },
  商业服务: {
    工程服务: { 1731: '电气安装', 7699: '设备维修', 8734: '检测服务' },
    企业服务: { 7311: '广告与会展', 7392: '咨询', 7394: '设备租赁' },
  },
  交通物流: { 货运仓储: { 4214: '货物运输', 4225: '仓储' }, 出行: { 5552: '充电桩', 7523: '停车场' } },
  文化教育: { 文创: { 5970: '工艺美术品', 7333: '摄影与设计' }, 培训: { 8249: '职业技能培训' } },
  餐饮住宿: { 餐饮: { 5812: '正餐', 5814: '快餐小吃' }, 住宿: { 7011: '酒店与民宿' } },
}

/** A selection of WeChat's categories for sole proprietors. */
export const wxCategories: WxCategory[] = Object.entries(wxTree).map(([oneName, branches]) => ({
  mccName: oneName,
  children: Object.entries<Record<string, string>>(branches).map(([twoName, leaves]) => ({
    mccName: twoName,
    children: Object.entries(leaves).map(([mcc, mccName]) => ({ mcc, mccName })),
  })),
}))

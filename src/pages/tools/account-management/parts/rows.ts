/** The rows of a merchant application, for the form and for its view. What each value must satisfy stands in `api/merchantRules.ts`. */
import {
  businessTypes,
  fixedDetails,
  notificationWays,
  type BlockNumber,
  type DetailName,
  type MerchantDetails,
  type TextDetailName,
} from '@/api/merchantRules'
import type { AddressSelection } from '@/components/form/kz-address-cascader/kz-address-cascader.vue'
import type { FieldProps } from '@/components/form/text-field.vue'
import { readAccountPermit, readIdCardBack, readIdCardFace, readLicence, type Recognition } from './recognition'

export interface PictureSlot { name: TextDetailName, title: string, recognise?: Recognition }
type RegionNames = { [Part in keyof AddressSelection]: TextDetailName }
type Years = { firstYear: number | 'current', lastYear: number | 'current' }

export type ApplicationRow = { label: string, note?: string } & (
  | { kind: 'text', name: TextDetailName, placeholder?: string, type?: FieldProps['type'], textarea?: boolean, unit?: string }
  | { kind: 'pictures', name: TextDetailName, slots: PictureSlot[], tip: string }
  | { kind: 'region', name: TextDetailName, names: RegionNames }
  /** An end date names the date on which the document begins. */
  | { kind: 'date', name: TextDetailName, years: Years, begin?: TextDetailName }
  | { kind: 'choice', name: DetailName, title: string, options: readonly { value: MerchantDetails[DetailName], label: string }[] }
  | { kind: 'category', name: 'mccName' }
  | { kind: 'fixed', name?: undefined, text: string }
)

const text = (label: string, name: TextDetailName, placeholder?: string, more?: Partial<Extract<ApplicationRow, { kind: 'text' }>>): ApplicationRow =>
  ({ kind: 'text', label, name, placeholder, ...more })

const picture = (label: string, name: TextDetailName, recognise?: Recognition): ApplicationRow =>
  ({ kind: 'pictures', label, name, slots: [{ name, title: label, recognise }], tip: '请上传大小不超过 2MB格式为 png/jpg/jpeg的文件' })

const region = (label: string, names: RegionNames): ApplicationRow => ({ kind: 'region', label, name: names.provinceCode, names })

const validity = (begin: TextDetailName, end: TextDetailName): ApplicationRow[] => [
  { kind: 'date', label: '证件开始日期', name: begin, years: { firstYear: 1985, lastYear: 'current' } },
  { kind: 'date', label: '证件结束日期', name: end, years: { firstYear: 'current', lastYear: 2080 }, begin },
]

const fixed = (label: string, value: string): ApplicationRow => ({ kind: 'fixed', label, text: value })

export const blocks: { number: BlockNumber, title: string, note?: string, rows: ApplicationRow[] }[] = [
  {
    number: '1',
    title: '单位基本信息',
    note: '单位基本信息来源平台认证信息，若信息不一致请及时修改平台认证信息。注意：统一社会信用代码不可修改，单位名称若变更则建议对平台认证信息进行修改，以免影响您单位空间的正常使用',
    rows: [
      picture('营业执照影像', 'licensePic', readLicence),
      text('企业名称', 'regName', '请输入企业名称'),
      text('统一社会信用代码', 'licenseCode', undefined, { type: 'code' }),
      region('省市区', {
        provinceCode: 'regProvId',
        provinceName: 'regProvName',
        cityCode: 'regAreaId',
        cityName: 'regAreaName',
        areaCode: 'regDistrictId',
        areaName: 'regDistrictName',
      }),
      text('经营场所/住所', 'regDetail', undefined, { textarea: true }),
      ...validity('licenseBeginDate', 'licenseEndDate'),
      { kind: 'date', label: '成立时间', name: 'foundDate', years: { firstYear: 1985, lastYear: 2080 } },
      text('注册资本', 'regCapital', '请填写(单位：万元)', { type: 'digit', unit: '万元' }),
      { kind: 'category', label: '所属行业', name: 'mccName' },
    ],
  },
  {
    number: '2',
    title: '经营信息',
    rows: [
      { kind: 'choice', label: '经营类型', name: 'busiType', title: '选择经营类型', options: businessTypes },
      fixed('场景类型', fixedDetails.sceneTypeName),
      region('经营省市区', {
        provinceCode: 'provId',
        provinceName: 'provName',
        cityCode: 'areaId',
        cityName: 'areaName',
        areaCode: 'districtId',
        areaName: 'districtName',
      }),
      text('经营详细地址', 'detailAddr', '长度4-256字符', { textarea: true }),
      picture('店铺门头照', 'storeHeaderPic'),
      picture('店铺场景/工作区域照', 'storeIndoorPic'),
      picture('店铺收银台/公司前台照', 'storeCashierDeskPic'),
    ],
  },
  {
    number: '3',
    title: '法定代表人/经营者信息',
    rows: [
      fixed('证件类型', fixedDetails.legalCertTypeName),
      {
        kind: 'pictures',
        label: '证件照片',
        name: 'legalCertFrontPic',
        slots: [
          { name: 'legalCertFrontPic', title: '身份证人像面', recognise: readIdCardFace },
          { name: 'legalCertBackPic', title: '身份证国徽面', recognise: readIdCardBack },
        ],
        tip: '请上传 大小不超过 2MB\n格式为 png/jpg/jpeg/webp 的文件',
      },
      text('姓名', 'legalName', '请输入真实姓名(16字符以内)'),
      text('证件号码', 'legalCertNo', '请填写证件号码(18位字符)', { type: 'code' }),
      ...validity('legalCertBeginDate', 'legalCertEndDate'),
      text('证件地址', 'legalAddr', '最多不超过200字符', { textarea: true }),
    ],
  },
  {
    number: '4',
    title: '商户信息',
    rows: [
      text('商户简称', 'shortName', '需与企业名称全称相关(4-10字符)'),
      text('商户联系人', 'contactName', '请输入(16字符以内)'),
      text('联系人手机号', 'contactMobileNo', '请输入11位数字', { type: 'tel' }),
      text('联系人邮箱', 'contactEmail', '请输入邮箱', { type: 'code' }),
      text('管理员账号', 'loginName', '请输入(20字符以内)', { type: 'code', note: '商户开通后，您即可获得汇付提供的管理服务台，可用此账号登录' }),
      { kind: 'choice', label: '请选择通知方式', name: 'smsSendFlag', title: '选择通知方式', options: notificationWays, note: '商户开通后，通知方式' },
    ],
  },
  {
    number: '5',
    title: '银行卡信息',
    note: '用于后续的收入到账使用',
    rows: [
      fixed('银行账户类型', fixedDetails.cardTypeName),
      picture('开户许可证', 'regAcctPic', readAccountPermit),
      text('银行账户名称', 'cardName', '50字符以内，格式不限'),
      text('银行账号', 'cardNo', '30字符以内，纯数字', { type: 'number' }),
      text('基本存款账户编号/核准号', 'openLicenceNo', '30字符以内', { type: 'code' }),
      text('银行编码', 'bankCode', '20字符以内，纯数字', { type: 'number' }),
      text('联行号', 'branchCode', '30字符以内，纯数字', { type: 'number' }),
      fixed('是否设置为结算卡', fixedDetails.isSettleDefaultName),
      region('银行所在省市', { provinceCode: 'bankProvId', provinceName: 'bankProvName', cityCode: 'bankAreaId', cityName: 'bankAreaName' }),
    ],
  },
]

function fieldsOf(row: ApplicationRow): DetailName[] {
  if (row.kind === 'region') return Object.values(row.names)
  if (row.kind === 'pictures') return row.slots.map(({ name }) => name)
  if (row.kind === 'category') return ['mcc', 'mccName']
  return row.name ? [row.name] : []
}

/** The fields that each row fills, by the row's name. Several blocks have a row of the same label. */
export const rowFields: Record<string, DetailName[]>
  = Object.fromEntries(blocks.flatMap(({ title, rows }) => rows.map(row => [`${title}：${row.label}`, fieldsOf(row)])))

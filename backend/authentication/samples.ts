/** The made-up documents that the development back end can read and check. Their numbers begin with 99, which is no region's code. */
import type { AccountPermit, BusinessLicence, IdCard } from '@/api/recognition'

export type Sample = { kind: 'face' | 'back', fields: IdCard } | { kind: 'licence', fields: BusinessLicence } | { kind: 'permit', fields: AccountPermit }

const face = (realName: string, idCardNo: string, address: string) => ({ kind: 'face' as const, fields: { realName, idCardNo, address } })
const licence = (entName: string, licenceNo: string, address: string, captial: string, validPeriod = '29991231') =>
  ({ kind: 'licence' as const, fields: { entName, licenceNo, address, captial, validPeriod, establishDate: '20180416' } })

export const samples = {
  'id-chen': face('陈思雨', '990101199506180055', '上海市徐汇区示例路5号'),
  'id-zhao': face('赵一航', '99010119980221006X', '上海市杨浦区示例路6号'),
  'id-gu': face('顾明远', '990101198203120011', '上海市浦东新区示例路1号'),
  'id-wang': face('王启明', '990101197911050044', '江苏省苏州市吴中区示例路4号'),
  'id-back': { kind: 'back', fields: { startDate: '20200518', endDate: '20400518' } },
  'licence-mingyuan': licence('上海明远工程咨询有限公司', '99310115MA1K3MY001', '张江路88号6层', '200万元'),
  'licence-qiming': licence('上海启明储能科技有限公司', '99310115MA1K3QM002', '临港新片区环湖西路66号', '5000万元'),
  'licence-hengyue': licence('苏州恒岳电气有限公司', '99320506MA1K3HY003', '东吴南路120号', '3000万元'),
  'licence-pujiang': licence('上海浦江能源服务有限公司', '99310115MA1K3PJ004', '金科路210号', '800万元'),
  'licence-donghai': licence('上海东海检测技术有限公司', '99310115MA1K3DH005', '川沙路350号', '500万元', '20250415'),
  'permit-qiming': { kind: 'permit', fields: { cardName: '上海启明储能科技有限公司', cardNo: '9900123456789012', openLicenceNo: 'J9900012345601' } },
} satisfies Record<string, Sample>

export type SampleName = keyof typeof samples

export const samplePath = (name: string): string => `/h5/samples/${name}.png`

/** A sample's picture ends in this mark. Recognition reads the mark, not the pixels. */
export const markOf = (name: string): Buffer => Buffer.from(`[woyuan-sample:${name}]`)

export const findSample = (picture: Buffer): Sample | undefined => Object.entries(samples).find(([name]) => picture.includes(markOf(name)))?.[1]

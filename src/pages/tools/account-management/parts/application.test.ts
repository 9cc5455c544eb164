import { expect, test } from 'vitest'
import { sendCallsWith } from '@/common/call'
import { offeredIndustries } from './accounts'
import { normaliseCapital } from './application'
import { readIdCardBack, readLicence } from './recognition'
import { bannerOf } from './view'

test.each([
  ['123.456', 3, '123.46'],
  ['1.2.3', 3, '1.2.3'],
  ['', 3, ''],
  ['', '5', '0.00'],
])('a capital of "%s" of the type %s is sent as "%s"', (regCapital, entType, sent) => {
  expect(normaliseCapital({ regCapital, entType })).toBe(sent)
})

test('recognition fills only what it has read', async () => {
  sendCallsWith(async () => ({ entName: '启明', address: '', captial: '200万元', validPeriod: '29991231', startDate: '20200518', endDate: '2040' }))
  expect(await readLicence('/a.png')).toStrictEqual({ regName: '启明', regCapital: '200', licenseEndDate: '长期' })
  expect(await readIdCardBack('/a.png')).toStrictEqual({ legalCertBeginDate: '2020-05-18' })
})

test('the sixth industry applied for ends the offer', () => {
  const applied = (count: number) => Array.from({ length: 7 }, (_, id) => ({ id, name: '', isApply: Number(id < count) }))
  expect([5, 6].map(count => offeredIndustries(applied(count)).length)).toEqual([7, 0])
})

test('the banner tells a reason without its markup', () => {
  expect(bannerOf({ auditStatus: 'N', auditErrorMsg: '<p>照片<b>模糊</b></p>' })).toEqual({ title: '开通失败', text: '照片模糊' })
})

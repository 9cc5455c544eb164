/*
 * Guards the launch path against text from an order that contains query signs, by parsing the path
 * as a URL would be parsed.
 */
import { expect, test } from 'vitest'
import { cashierPayMethods, toLaunchPath, toPayParams } from './cashierPayMethods'

test('the text of an order cannot replace the parameters in the launch path', () => {
  // An unescaped `&` would start a second `payParams`, `#` would cut the query off, and `+` would
  // come back as a space.
  const goodsDesc = '货款&payParams={}#100%+?'
  const info = { transAmt: '1.00', orderId: 'FK1', payeeUserName: '恒岳', payeeUser: 7, goodsDesc, orderType: 'ORDER', expireTime: '2026-07-12 18:00:00' }
  const path = toLaunchPath('a+b', toPayParams(info, cashierPayMethods[0]!))

  // `payeeUser` directly follows `source` because `payerUser` and `industryId` are undefined here,
  // and `JSON.stringify` drops such fields.
  expect(path).toMatch(/^pages\/index\/index\?token=a%2Bb&&payParams=\{"source":"APP","payeeUser":7,"payScene":"05",/)
  const given = new URL(path, 'https://wallet.example').searchParams.getAll('payParams')
  // `getAll` would also return an injected second value, so comparing the whole list proves there
  // is just one.
  expect(given.map(text => JSON.parse(text).goodsDesc)).toEqual([goodsDesc])
})

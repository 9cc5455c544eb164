import { playOnDevPage } from '../actions'
import { expect, test } from '../world'

test('the page /dev/ hands what was typed and chosen to the item whose button was pressed', async ({ page, backend }) => {
  const pressed: object[] = []
  const fields = { reason: { label: '原因' }, result: { label: '结果', options: ['通过', '驳回'] } }
  backend.api.standIns.add('测试方', () => ['甲事项', '乙事项'].map((title, id) => ({
    id,
    title,
    buttons: [{ label: '提交', fields, press: values => void pressed.push({ title, ...values }) }],
  })))

  await playOnDevPage(page, '测试方', '乙事项', '提交', { 原因: '材料不全', 结果: '驳回' })
  expect(pressed).toEqual([{ title: '乙事项', reason: '材料不全', result: '驳回' }])
})

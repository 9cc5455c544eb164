import { readFile } from 'node:fs/promises'
import { chooseFiles, samplePicture, scanCode } from '../actions'
import { expect, test } from '../world'

test('another phone scans the saved picture of a DID card', async ({ openAs, launchAs }) => {
  const chen = await openAs('陈思雨', 'pages/did-business-card/did-person-card')
  await expect(chen.getByRole('img', { name: '二维码' })).toHaveAttribute('src', /^data:/)
  const saving = chen.waitForEvent('download')
  await chen.getByRole('button', { name: '存为图片' }).tap()
  const picture = await readFile(await (await saving).path())

  const wang = await launchAs('王启明', 'woyuan://startapp/scan')
  await scanCode(wang, picture)
  await expect(wang.getByText('陈思雨').filter({ visible: true }).first()).toBeVisible()
})

test('a complaint about a person reaches the operator with its picture', async ({ backend, openAs }) => {
  const { lin } = backend.demo.users
  const phone = await openAs('顾明远', 'pages/common/user-info', { id: lin.id })
  await phone.getByRole('button', { name: '投诉' }).tap()
  await phone.getByRole('button', { name: '欺诈骗钱' }).tap()
  await expect(phone.getByText('私聊投诉:')).toBeVisible()
  await phone.getByPlaceholder('请输入您要投诉的具体信息').fill('索要保证金')
  const add = phone.getByRole('button', { name: '上传图片' })
  await chooseFiles([add, phone.getByRole('button', { name: '继续' })], Array.from({ length: 7 }, () => samplePicture()))
  await expect(phone.getByText('最多上传6张图片')).toBeVisible()
  await chooseFiles(add)
  await phone.getByRole('button', { name: '提交' }).tap()
  await expect(phone.getByText('投诉已提交')).toBeVisible()
  expect(backend.api.world.table('complaints').all()).toMatchObject([{ targetId: lin.id, type: '3', content: '索要保证金', pictures: [expect.any(String)] }])
})

test('whoever declines a call after typing a number gives no number', async ({ backend, openAs }) => {
  const phone = await openAs('顾明远', 'pages/personal-center/feedback')
  await phone.getByRole('radio', { name: '优化改进' }).tap()
  await phone.getByPlaceholder('请输入您要反馈的具体信息').fill('希望待办可以搜索')
  await phone.getByRole('switch').tap()
  await phone.getByPlaceholder('请输入能联系到您的手机号码').fill('12000000000')
  await phone.getByRole('button', { name: '提交' }).tap()
  await expect(phone.getByText('手机号格式有误,请重新输入')).toBeVisible()
  await phone.getByRole('switch').tap()
  await phone.getByRole('button', { name: '提交' }).tap()
  await expect(phone.getByText('问题反馈已提交')).toBeVisible()
  expect(backend.api.world.table('feedback').all().at(-1)).toMatchObject({ description: '希望待办可以搜索', acceptPhone: '' })
})

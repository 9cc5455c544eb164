import type { Page } from '@playwright/test'
import { samplePath } from '../../backend/authentication/samples'
import { setRole } from '../../backend/spaces/memberships'
import { Spaces } from '../../backend/spaces/spaces'
import { playStandIn } from '../../backend/testing'
import { shown } from '../finding'
import { expect, test } from '../world'
import { chooseFile } from './files'

const tap = (phone: Page, name: string) => phone.getByRole('button', { name }).last().click()

async function openEnterprise(phone: Page, name: string) {
  await phone.getByRole('button', { name: '数字空间', exact: true }).click()
  await phone.getByText('企业', { exact: true }).click()
  await phone.getByText(name).first().click()
}

test('a person is verified from the picture of an identity card', async ({ openAs }) => {
  const phone = await openAs('陈思雨', 'pages/personal-center/personal-center')
  await tap(phone, '实名认证 未认证')
  await phone.getByLabel('姓名').fill('陈思')
  await tap(phone, '识别证件')
  await chooseFile(phone, '相册', samplePath('id-back'))
  await expect(phone.getByText('证件识别失败')).toBeVisible()
  await expect(phone.getByLabel('姓名')).toHaveValue('陈思')

  await tap(phone, '重新识别')
  await chooseFile(phone, '相册', samplePath('id-chen'))
  await expect(phone.getByLabel('证件号码')).toHaveValue('990101199506180055')
  await tap(phone, '提交')
  await expect(phone.getByText('请阅读《实名认证服务协议》协议勾选后提交')).toBeVisible()
  await phone.getByRole('checkbox').click()
  await tap(phone, '提交')
  await expect(phone.getByText('990***********0055')).toBeVisible()
  await tap(phone, '返回')
  await expect(phone.getByText('认证成功')).toBeVisible()
})

test('an enterprise is handed in, rejected, corrected and passed', async ({ openAs, backend }) => {
  test.slow()
  const review = (label: string) => playStandIn(backend, '企业认证审核', '明远工程咨询', label)
  const phone = await openAs('顾明远')
  await openEnterprise(phone, '明远工程咨询')
  await tap(phone, '升级认证')
  await phone.getByText('选择您与企业的关系').click()
  await phone.getByText('我是企业授权人').click()
  await tap(phone, '确定')
  await phone.getByText('选择企业类型').click()
  await phone.getByText('私营企业').click()
  await tap(phone, '确定')
  await tap(phone, '下一步')

  await tap(phone, '上传营业执照影像')
  await chooseFile(phone, '相册', samplePath('licence-mingyuan'))
  await expect(phone.getByLabel('企业名称')).toHaveValue('上海明远工程咨询有限公司')
  await phone.getByText('注册省市区').click()
  for (const name of ['江苏省', '苏州市', '吴中区']) await phone.getByText(name).click()
  await tap(phone, '识别证件')
  await chooseFile(phone, '相册', samplePath('id-gu'))
  await expect(phone.getByLabel('姓名')).toHaveValue('顾明远')

  await chooseFile(phone, '上传附件', { name: '授权书.mp4', mimeType: 'video/mp4', buffer: Buffer.from('0') })
  await expect(phone.getByText('文件格式不支持，请重新选择')).toBeVisible()
  await expect(phone.getByRole('button', { name: '提交认证' })).toBeDisabled()
  await chooseFile(phone, '上传附件', samplePath('id-gu'))
  await phone.getByLabel('证件号码').fill('990101-98203120011')
  await phone.getByRole('checkbox').click()
  await tap(phone, '提交认证')
  await expect(phone.getByText('仅支持数字、字母或组合，长度最大18字符')).toBeVisible()
  await phone.screenshot({ path: 'screenshots/enterprise-authentication.enterprise-authentication~filled.png' })
  await phone.getByLabel('证件号码').fill('990101198203120011')
  await tap(phone, '提交认证')
  await tap(phone, '好的')
  await expect(shown(phone, '正在加急审核中')).toBeVisible()
  await expect(phone.locator('.page'), 'the way back skips the form').toHaveCount(2)

  review('驳回')
  await tap(phone, '前往修改')
  await expect(phone.getByText('营业执照影像不清晰，请重新上传')).toBeVisible()
  await tap(phone, '修改认证信息')
  // The credit code is locked in a correction, also against what another licence says.
  await tap(phone, '删除营业执照影像')
  await tap(phone, '删除')
  await tap(phone, '上传营业执照影像')
  await chooseFile(phone, '相册', samplePath('licence-qiming'))
  await expect(phone.getByLabel('企业名称')).toHaveValue('上海启明储能科技有限公司')
  await expect(shown(phone, '99310115MA1K3MY001')).toBeVisible()
  await phone.getByLabel('企业名称').fill('上海明远工程咨询有限公司')
  await phone.getByLabel('详细地址').fill('张江路99号')
  await phone.getByRole('checkbox').click()
  await tap(phone, '提交认证')
  await tap(phone, '好的')
  await expect(shown(phone, '正在加急审核中')).toBeVisible()

  review('通过')
  await expect(shown(phone, '上海明远工程咨询有限公司')).toBeVisible()
  await expect(phone.getByRole('button', { name: '企业信息' })).toBeVisible()
})

test('a governor corrects an enterprise that has passed, which stays in force meanwhile', async ({ openAs, backend }) => {
  const phone = await openAs('顾明远')
  const openRecord = async () => {
    await tap(phone, '企业信息')
    await tap(phone, '认证信息')
  }
  await openEnterprise(phone, '启明储能')
  await openRecord()
  await tap(phone, '修改认证信息')
  await phone.getByLabel('详细地址').fill('张江路99号')
  await phone.getByRole('checkbox').click()
  // The back end takes the correction, but its answer is lost, so he taps again.
  await phone.route('**/enterprise/update?*', route => route.fetch().then(() => route.abort()), { times: 1 })
  await tap(phone, '提交认证')
  await expect(phone.getByText('网络异常，请稍后重试')).toBeVisible()
  await tap(phone, '提交认证')
  await tap(phone, '好的')
  await openRecord()
  await expect(shown(phone, '以下认证信息继续有效')).toBeVisible()
  await expect(shown(phone, '张江路99号')).toHaveCount(0)
  await phone.screenshot({ path: 'screenshots/enterprise-authentication.enterprise-authentication~correction.png' })
  playStandIn(backend, '企业认证审核', '启明储能', '通过')
  await expect(shown(phone, '张江路99号')).toBeVisible()
})

test('another governor corrects a rejected enterprise with a type of his choice', async ({ openAs, backend: { api, demo } }) => {
  setRole(api, new Spaces(api).memberAt(demo.users.zhou.id, demo.spaces.rejected.node.id)!, 'MANAGER', demo.users.gu.id)
  const phone = await openAs('周雅宁')
  await openEnterprise(phone, '东海检测技术')
  // The space announces her new governance credential first.
  await tap(phone, '关闭')
  await tap(phone, '前往修改')
  await tap(phone, '修改认证信息')
  await expect(phone.getByText('我是法定代表人/经营者')).toBeVisible()
  await phone.getByText('选择企业类型').click()
  await tap(phone, '确定')
  await tap(phone, '下一步')
  await phone.getByRole('checkbox').click()
  await tap(phone, '提交认证')
  await expect(phone.getByText('认证信息提交成功')).toBeVisible()
  expect(demo.authentication.rejected).toMatchObject({ entType: 1, status: 1, legalCertNo: '', createUserId: demo.users.zhou.id })
})

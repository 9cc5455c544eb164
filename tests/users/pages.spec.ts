import { testPage } from '../samples'
import { chooseFile } from './files'

testPage('pages/login/guide-page/guide-page', { as: null })
testPage('pages/login/guide-page/agree-webview', { as: null })
testPage('pages/login/login', { as: null })
testPage('pages/register/register', { as: null })
testPage('pages/login/welcome-page')
testPage('pages/did-business-card/did-business-card')
testPage('pages/scan-login/scan-login', { query: { authCode: 'code' } })
testPage('pages/agreement/agreement', ({ demo }) => ({ query: { id: demo.platform.agreements.terms.id }, shows: '用户协议' }))
testPage('pages/agreement/agreement', 'new-version', ({ demo }) => {
  const { id, agreementId, version } = demo.platform.agreements.privacy
  return { query: { id, agreementId, version, isLastVersion: true }, shows: '暂不处理' }
})
testPage('pages/register/register', 'captcha', {
  as: null,
  async act(phone) {
    await phone.getByPlaceholder('手机号码').fill('13900000001')
    await phone.getByText('获取验证码').click()
  },
  shows: '请输入图中的数字',
})

testPage('pages/personal-center/personal-center', { shows: '有新版本' })
testPage('pages/personal-center/personal-data', { shows: '顾明远（默认）' })
testPage('pages/personal-center/set-nickname')
testPage('pages/personal-center/set-name')
testPage('pages/personal-center/profile-picture')
testPage('pages/personal-center/profile-picture', 'crop', {
  async act(phone) {
    await phone.getByRole('button', { name: '更多' }).click()
    await phone.getByRole('button', { name: '相册' }).click()
    await chooseFile(phone, '继续', '/static/people/lake.png')
  },
  shows: '拖动图片调整位置',
})
testPage('pages/personal-center/set-security-password', { query: { type: 1 }, shows: '138****0001' })
testPage('pages/personal-center/set-login-password', { query: { type: 2 } })
testPage('pages/personal-center/logout', { shows: '账号注销须知' })
testPage('pages/personal-center/logout-verify')
testPage('pages/personal-center/agreement-list', { shows: '隐私政策' })
testPage('pages/personal-center/real-name-authentication', { as: '陈思雨', shows: '实名认证服务协议' })
testPage('pages/personal-center/real-name-authentication', 'verified', { shows: '核验通过' })

testPage('pages/enterprise-authentication/upgrade-certification')
testPage('pages/enterprise-authentication/upgrade-certification', 'relations', { act: phone => phone.getByText('选择您与企业的关系').click(), shows: '准备材料' })
testPage('pages/enterprise-authentication/enterprise-authentication', ({ demo }) =>
  ({ space: demo.spaces.unauthenticated.space.id, query: { authType: 2, entType: 3 }, shows: '下载授权书模版' }))
testPage('pages/enterprise-authentication/enterprise-authentication', 'under-review', ({ demo }) =>
  ({ space: demo.spaces.underReview.space.id, query: { isOnly: true }, shows: '正在审核中' }))
testPage('pages/enterprise-authentication/enterprise-authentication', 'rejected', ({ demo }) =>
  ({ space: demo.spaces.rejected.space.id, query: { isOnly: true }, shows: '修改认证信息' }))
testPage('pages/enterprise-authentication/enterprise-authentication', 'passed', ({ demo }) =>
  ({ as: '周雅宁', space: demo.spaces.qiming.space.id, query: { isOnly: true }, shows: '信息认证通过' }))

testPage('pages/mine/mine', { shows: '顾明远' })
testPage('pages/mine/mine-edit', { shows: '13800000001' })
testPage('pages/mine/mine-password')
testPage('pages/mine/mine-setting', { shows: '加我为好友时需要验证' })
testPage('pages/mine/mine-email', { act: phone => phone.getByRole('button', { name: '绑定', exact: true }).click(), shows: '请输入验证码' })
testPage('pages/mine/mine-phone')
testPage('pages/common/complaint')
testPage('pages/common/external-link', ({ url }) => ({ query: { url: `${url}/h5/download` } }))
testPage('pages/common/external-link', 'script', { query: { url: 'javascript:alert(1)' }, shows: '链接无效' })

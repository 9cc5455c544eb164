import type { Page } from '@playwright/test'
import { AuditStatus } from '../../src/api/merchant'
import { PayType } from '../../src/api/merchantBusiness'
import { RealNameState } from '../../src/api/realName'
import { findBusiness } from '../../backend/merchants/businesses'
import { findRealName, type RealName } from '../../backend/merchants/realNames'
import type { Backend } from '../../backend/server'
import { testPage } from '../samples'

type World = Pick<Backend, 'api' | 'demo'>

function ofQiming({ api, demo: { merchants: { qiming } } }: World, payType: PayType) {
  return { id: findBusiness(api, qiming, payType)!.id, merchantId: qiming.id, industryId: qiming.industryId }
}

/** Puts a verification of 恒岳电气 into a state. Every sample that shows one does so, since they share a world. */
function ofHengyue({ api, demo }: World, payType: PayType, standing: Pick<RealName, 'stepsDone' | 'halt'>, values = {}) {
  const business = findBusiness(api, demo.merchants.hengyue, payType)!
  const realName = Object.assign(findRealName(api, business)!, { halt: undefined, ...standing })
  Object.assign(realName.filed.values, values)
  return { as: '王启明', query: { businessId: business.id } }
}

const done = { stepsDone: 4 }
const rejected = { stepsDone: 0, halt: { state: RealNameState.REJECTED, reason: '证件照片不清晰；联系人手机号无法接通' } }
const frozen = { stepsDone: 2, halt: { state: RealNameState.FROZEN, reason: '经营信息存在异常，请联系客服核实' } }
const cancelled = { stepsDone: 1, halt: { state: RealNameState.CANCELLED, reason: '联系人撤销了申请' } }
const institutionWithAgent = {
  entType: '7',
  entTypeName: '事业单位',
  contactType: 'SUPER',
  companyProveCopy: '/static/sample/merchant-permit.png',
  authorizationLetterUrl: '/static/sample/merchant-licence.png',
  identificationFrontUrl: '/h5/samples/id-wang.png',
  identificationBackUrl: '/h5/samples/id-back.png',
  contactPeriodBegin: '2020-05-18',
  contactPeriodEnd: '长期',
}

async function chooseAgent(phone: Page) {
  await phone.getByText('联系人类型').tap()
  await phone.getByRole('dialog').getByText('经办人').tap()
  await phone.getByRole('button', { name: '提交' }).tap()
}

testPage('pages/tools/account-management/activateWechat', world => ({ query: ofQiming(world, PayType.WECHAT), shows: '审核中' }))
testPage('pages/tools/account-management/activateZhifuPay', world => ({ query: ofQiming(world, PayType.ALIPAY), shows: '待确认联系信息' }))
testPage('pages/tools/account-management/activateZhifuPay', 'turned-down', ({ api, demo: { merchants: { hengyue } } }) => {
  findBusiness(api, hengyue, PayType.ALIPAY)!.auditStatus = AuditStatus.REJECTED
  return { as: '王启明', query: { merchantId: hengyue.id }, shows: '审核拒绝/系统处理失败' }
})

testPage('pages/weChatBusiness/weChatRealName', world => ({ query: { businessId: ofQiming(world, PayType.WECHAT).id }, shows: '私营企业' }))
testPage('pages/weChatBusiness/weChatRealName', 'agent', world =>
  ({ query: { businessId: ofQiming(world, PayType.WECHAT).id }, act: chooseAgent, shows: '请完善授权函' }))
testPage('pages/weChatBusiness/passedVerify', world => ({ ...ofHengyue(world, PayType.WECHAT, { stepsDone: 1 }), shows: '开户意愿确认' }))
testPage('pages/weChatBusiness/passedVerify', 'applied anew', world => ({ ...ofHengyue(world, PayType.WECHAT, { stepsDone: 0 }), shows: '审核中' }))
testPage('pages/weChatBusiness/passedVerify', 'done', world => ({ ...ofHengyue(world, PayType.WECHAT, done), shows: '微信实名已完成' }))
testPage('pages/weChatBusiness/passedVerify', 'frozen', world => ({ ...ofHengyue(world, PayType.WECHAT, frozen), shows: '授权二维码' }))
testPage('pages/weChatBusiness/passedVerify', 'cancelled', world => ({ ...ofHengyue(world, PayType.WECHAT, cancelled), shows: '申请单已被撤销' }))
testPage('pages/weChatBusiness/weChatRealNameDetail', world => ({ ...ofHengyue(world, PayType.WECHAT, rejected, institutionWithAgent), shows: '您可查阅' }))

testPage('pages/tools/account-management/alipayRealName', world => ({ query: { businessId: ofQiming(world, PayType.ALIPAY).id }, shows: '私营企业' }))
testPage('pages/tools/account-management/alipayRealNameDetail', world => ({ query: { businessId: ofQiming(world, PayType.ALIPAY).id }, shows: '确认二维码' }))
testPage('pages/tools/account-management/alipayRealNameDetail', 'rejected', world => ({ ...ofHengyue(world, PayType.ALIPAY, rejected), shows: '无法接通' }))
testPage('pages/tools/account-management/alipayPassedVerify', world => ({ ...ofHengyue(world, PayType.ALIPAY, { stepsDone: 2 }), shows: '核实支付宝子商户号' }))
testPage('pages/tools/account-management/alipayPassedVerify', 'done', world => ({ ...ofHengyue(world, PayType.ALIPAY, done), shows: '支付宝实名已完成' }))

import { expect, test } from 'vitest'
import { RealNameState, type WechatRealName } from '@/api/realName'
import { wechatDemands } from '@/api/realNameRules'
import { findFault } from '@/common/rules'
import { chooseContact, fieldOf } from '@/components/merchant/real-name/draft'
import { confirmationOf, wechatHubOf } from '@/components/merchant/real-name/wechatStates'
import { startDraft } from './realNameDraft'

test.each<[RealNameState, 0 | 1, string | undefined, string | undefined]>([
  [RealNameState.REJECTED, 0, '前往修改', 'weChatRealNameDetail?businessId=5'],
  [RealNameState.PASSED, 0, '前往处理', 'passedVerify?businessId=5'],
  [RealNameState.PASSED, 1, '前往查看', 'passedVerify?businessId=5'],
  [RealNameState.CANCELLED, 0, '前往处理', 'passedVerify?businessId=5'],
  [RealNameState.VERIFY_SUB_MERCHANT, 0, undefined, undefined],
])('the hub leads from %s (authorised: %i) by %s to %s', (auditStatus, authorizeStat, button, link) => {
  const { realName } = wechatHubOf({ merchantId: 1, industryId: 2 }, { id: 5, auditStatus: 'Y' }, { auditStatus, authorizeStat })
  expect([realName.state?.button, realName.link?.split('/').at(-1)]).toEqual([button, link])
})

test('a passed application shows its code until the merchant has authorised', () => {
  const shown = (authorizeStat: 0 | 1) => confirmationOf({ auditStatus: RealNameState.PASSED, authorizeStat } as WechatRealName, 'code.png')
  expect([shown(0).title, shown(0).code, shown(1).title, shown(1).code]).toEqual(['待账户验证', 'code.png', '已授权', undefined])
})

test('a colleague\'s edit never files one person\'s documents under another\'s name', () => {
  const unit = { entType: 3, entTypeName: '私营企业', licensePic: '/licence.png', legalName: '顾明远', legalNameDesensitize: '**远' }
  const agent = { contactType: 'SUPER', name: '周雅宁', mobile: '13800000002', idCardNumber: '990101199006180022', identificationFrontUrl: '/zhou.png' }
  const draft = startDraft(unit, { showContractName: '林书衡', realNameDesensitize: '**衡' }, agent as WechatRealName)
  expect(draft.values).toMatchObject(agent)
  chooseContact(draft, 'LEGAL')
  expect(draft.values).toMatchObject({ name: '顾明远', mobile: '', idCardNumber: '' })
  chooseContact(draft, 'SUPER')
  expect(draft.values).toMatchObject({ name: '林书衡', identificationFrontUrl: '' })
})

test('an identity number may be typed with a small x', () => {
  const draft = startDraft({ entType: 3, entTypeName: '私营企业', licensePic: '', legalName: '赵一航', legalNameDesensitize: '**航' }, { showContractName: '', realNameDesensitize: '' })
  fieldOf(draft, 'idCardNumber').value = '99010119980221006x'
  expect(findFault(draft.values.idCardNumber, '', wechatDemands.idCardNumber.rules)).toBeUndefined()
})

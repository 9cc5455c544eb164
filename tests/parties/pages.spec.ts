import type { Page } from '@playwright/test'
import { testPage } from '../samples'

const taps = (...names: (string | RegExp)[]) => async (phone: Page) => {
  for (const name of names) await phone.getByRole('button', { name }).or(phone.getByRole('checkbox', { name })).last().click()
}

const organisationTool = { path: 'pages/tools/organizations-member-management/home-page' } as const
const enterpriseTool = { path: 'pages/tools/corporate-member-management/home-page' } as const

testPage('pages/group/channel-invite', ({ demo }) => ({
  space: demo.spaces.qiming.space.id,
  from: enterpriseTool,
  act: taps('添加成员'),
  shows: '通过好友邀请',
}))
testPage('pages/group/channel-invite', 'colleagues', ({ demo }) => ({
  space: demo.spaces.alliance.space.id,
  from: organisationTool,
  act: taps('添加成员', '从我的企业内邀请', '周雅宁'),
  shows: '外部成员',
}))
testPage('pages/group/channel-invite', 'choice', ({ demo }) => ({
  space: demo.spaces.qiming.space.id,
  from: enterpriseTool,
  act: taps('添加成员', '通过好友邀请', '王启明', '确定'),
  shows: '新建岗位合约',
}))

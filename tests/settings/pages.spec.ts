/*
 * Registers samples of the pages around a space's rules, settings, charter and votes. Each call
 * names a page, often a variant of it too, and gives a function that picks the space, the query,
 * the taps and the expected words from the backend's demo data. The variants of the settings page
 * follow a change through its stages: choosing a new rule, proposing it, starting the vote,
 * voting, and the record that stays.
 */
import type { Page } from '@playwright/test'
import { placeOf } from '../finding'
import { testPage } from '../samples'

/**
 * Builds the `act` of a sample: the names are clicked in the given order, and a click waits for
 * its target, so a name may belong to a dialog that the tap before it opens. Where several
 * elements match, the last in the document is taken, which suits a dialog placed after the page.
 */
const tap = (...names: (string | RegExp)[]) => async (phone: Page) => {
  for (const name of names) await phone.getByRole('button', { name }).or(phone.getByRole('radio', { name })).last().click()
}

testPage('pages/space-details/space-rule', ({ demo: { spaces: { storage } } }) => ({ space: storage.space.id, query: placeOf(storage), shows: '关联合约' }))
testPage('pages/space-details/space-rule', 'add-equity', ({ demo: { spaces: { storage } } }) =>
  ({ space: storage.space.id, query: placeOf(storage), act: tap('添加权益'), shows: '权益名称' }))
// Opens the same page and space for another person, whose tap must end in the message about the
// missing right.
testPage('pages/space-details/space-rule', 'no-right', ({ demo: { spaces: { storage } } }) =>
  ({ as: '周雅宁', space: storage.space.id, query: placeOf(storage), act: tap('规则设置'), shows: '暂无权限' }))
testPage('pages/space-details/space-rule', 'enterprise', ({ demo: { spaces: { qiming } } }) => ({ space: qiming.space.id, query: placeOf(qiming), shows: '关联产业' }))
testPage('pages/space-details/spaceRuleDetail', ({ demo: { spaces: { alliance } } }) =>
  ({ as: '赵一航', query: { ...placeOf(alliance), isFormQrcode: 1 }, shows: '下级组织合约' }))

testPage('pages/space-set/space-set', ({ demo }) => ({ space: demo.spaces.alliance.space.id, shows: '任意治理人同意' }))
testPage('pages/space-set/space-set', 'admission', ({ demo }) => ({ space: demo.spaces.alliance.space.id, act: tap(/^任意治理人同意/), shows: '选择审批人员' }))
testPage('pages/space-set/space-set', 'charter', ({ demo }) => ({ space: demo.spaces.alliance.space.id, act: tap('编辑'), shows: '模板' }))
// The anchored patterns match a name by its start, whatever text follows it. The first tap opens
// the present rule, the second picks the new one, and the last two confirm and submit it.
testPage('pages/space-set/space-set', 'proposal', ({ demo }) =>
  ({ space: demo.settings.solar.space.id, act: tap(/^全员共识/, /^治理人共识/, '确定', '提交'), shows: '共4名空间成员参与投票' }))
// Repeats the taps of `proposal` and adds one on the number of voters, so a change to that flow
// has to be made in all three lists of taps.
testPage('pages/space-set/space-set', 'voters', ({ demo }) =>
  ({ space: demo.settings.solar.space.id, act: tap(/^全员共识/, /^治理人共识/, '确定', '提交', /共4名/), shows: '参与投票成员' }))
testPage('pages/space-set/space-set', 'started', ({ demo }) =>
  ({ space: demo.settings.solar.space.id, act: tap(/^全员共识/, /^治理人共识/, '确定', '提交', '确认并发起投票'), shows: '已成功发起投票' }))
testPage('pages/space-set/space-set', 'vote', ({ demo }) => ({ space: demo.settings.harbour.space.id, shows: '距离投票结束' }))
testPage('pages/space-set/space-set', 'opinion', ({ demo }) =>
  ({ space: demo.settings.harbour.space.id, act: tap('反对'), shows: '您选择的投票选项' }))
// The record must belong to the space that is opened, so both come from the same settings data.
testPage('pages/space-set/space-set', 'record', ({ demo: { settings } }) =>
  ({ space: settings.harbour.space.id, query: { recordId: settings.passed.record.id }, shows: '指定成员审批' }))

testPage('pages/change-record/change-record', ({ demo }) => ({ space: demo.settings.harbour.space.id, shows: '修改决议，未通过' }))
testPage('pages/voting-details/voting-details', ({ demo }) => ({ query: { voteId: demo.settings.passed.vote.id }, shows: '投票通过' }))
testPage('pages/charter-template/charter-template', ({ demo }) => ({ space: demo.spaces.storage.space.id, act: tap('工程建设项目章程'), shows: '个可选的' }))
testPage('pages/space-set/space-basic-set', ({ demo: { spaces: { storage: { space } } } }) =>
  ({ space: space.id, query: { spaceId: space.id }, shows: '空间封面' }))

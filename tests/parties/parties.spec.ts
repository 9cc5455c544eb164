/*
 * Follows changes in a contract's parties from start to finish, with the people concerned on
 * phones of their own and one shared back end. Seats are freed, offered, taken, handed over and
 * given up, and the other phones must follow without a reload. Two states recur: someone invited
 * is only waited for until the invitation is accepted, and someone seated must also be present in
 * the channel before being removed. For that reason the tests wait for presence before they remove
 * anyone.
 */
import { insertQrRecord } from '../../src/api/qrCode'
import { callAs } from '../../backend/testing'
import { scanCode } from '../actions'
import { untilPresent } from '../contracts/steps'
import { expect, test, untilAnswered } from '../world'
import { answerInvitation, findByPhone, openMembers, section, tap } from './steps'

const NOTICES = 'pages/system-message/system-message'
const CHATS = 'pages/chat/chat'

test('the initiator frees a seat, and the person whose card he scans takes it', async ({ openAs, backend }) => {
  const { contracts: { testingGroup }, users: { zhou } } = backend.demo
  // `as const` keeps this a pair of path and query, so that it can be spread into the arguments of
  // both calls.
  const view = ['pages/contract-view/contract-view', { id: testingGroup.id }] as const
  const [gu, wang] = [await openAs('顾明远', ...view), await openAs('王启明', ...view)]
  // Removal is refused while the person has not entered the channel, so both must be there first.
  await untilPresent(backend, testingGroup.id)
  await tap(gu, /^下级组织/, '仅移出此代表', /^确认$/)
  await expect(wang.getByText('您已被移出签约频道')).toBeVisible()
  await expect(wang).not.toHaveURL(/contract-view/)

  await expect(gu.getByRole('img', { name: '添加代表' })).toBeVisible()
  await tap(gu, /^下级组织/, '邀请下级组织代表', '扫描数字名片')
  // A code that is no personal card is turned down, and scanning can be started again from the
  // same sheet.
  await scanCode(gu, 'https://example.com/')
  await expect(gu.getByText('您当前扫描的二维码非个人数字名片')).toBeVisible()
  await tap(gu, '知道了', '扫描数字名片')
  // The card's link is stored under its owner's account first. What gets scanned is the code that
  // this call returns, wrapped in JSON, and not the link itself.
  const code = await (await callAs(backend, '周雅宁'))(insertQrRecord, { qrContent: `${backend.url}/h5/addFriend?qrCode=${zhou.did}&type=3&userId=${zhou.id}` })
  await scanCode(gu, JSON.stringify({ isWoyuan: 1, code }))
  await tap(gu, /^添加$/, '确认邀请')
  await expect(gu.getByText('“周雅宁”暂未入席')).toBeVisible()
  // Someone who has been invited but has not come cannot be removed. The invitation has to be
  // withdrawn, which frees the seat for the second invitation, this time by phone number.
  await tap(gu, /^下级组织/, '仅移出此代表')
  await expect(gu.getByText('用户暂未进入频道，无法操作')).toBeVisible()
  await tap(gu, '收回邀请')
  await expect(gu.getByText('暂未入席')).toBeHidden()
  await tap(gu, /^下级组织/, '邀请下级组织代表')
  await findByPhone(gu, zhou.phoneNo)
  await tap(gu, '确认邀请')
  await expect(gu.getByText('“周雅宁”暂未入席')).toBeVisible()

  const invited = await openAs('周雅宁', NOTICES)
  await answerInvitation(invited, testingGroup.name, '同意')
  await invited.getByRole('radio').first().click()
  // Matches any label that begins with 确, so the exact wording of the confirmation does not
  // matter.
  await tap(invited, /^确/)
  await expect(gu.getByText('暂未入席')).toBeHidden()
  await expect(gu.getByRole('button', { name: /^下级组织/ }).getByRole('img', { name: '周雅宁' })).toBeVisible()
})

test('a new position is made once although its invitation fails at first, and ends with its refusal', async ({ openAs, backend }) => {
  const { space, node } = backend.demo.spaces.qiming
  // A function, so that the table is counted afresh at each check against the number from the
  // start.
  const countContracts = () => backend.api.world.table('contracts').all().length
  const before = countContracts()
  const gu = await openAs('顾明远', 'pages/tool-list/tool-list', { spaceId: space.id, spaceType: space.kind, opeId: node.id })
  await tap(gu, /^成员管理/, /^添加成员$/)
  await findByPhone(gu, '13800000004')
  await tap(gu, '邀请加入企业数字空间')
  await gu.getByRole('radio', { name: '新建岗位合约' }).click()
  // Only the invitation fails, and only once; the request that creates the contract is left alone.
  await gu.route('**/contract-member-invite/invite?*', route => route.fulfill({ json: { code: 5000, message: '服务繁忙' } }), { times: 1 })
  await tap(gu, '确认邀请')
  await expect(gu.getByText('服务繁忙')).toBeVisible()
  await tap(gu, '确认邀请', '沟通频道')
  await gu.getByRole('tab', { name: '合同视图' }).click()
  await expect(gu.getByText('“王启明”暂未入席')).toBeVisible()
  // Two taps on 确认邀请 must add one contract: the second has to reuse the one made before the
  // failure, or the count would be `before + 2`.
  expect(countContracts()).toBe(before + 1)

  await answerInvitation(await openAs('王启明', NOTICES), '企业岗位合约', '拒绝')
  await expect(gu.getByRole('dialog')).toContainText('拒绝')
  // Refusing the only invitation takes the new contract away again, which brings the count back to
  // where it began.
  expect(countContracts()).toBe(before)
})

test('a member is invited, joins and is removed, and disbanding leads the rest out', async ({ openAs, backend }) => {
  const { id, name } = backend.demo.contracts.testingGroup
  const [gu, wang, zhou] = [await openAs('顾明远', CHATS), await openAs('王启明', CHATS), await openAs('周雅宁', NOTICES)]
  // Both lists are open before the invitation, so the change on the second phone has to arrive by
  // itself.
  await Promise.all([openMembers(gu, name), openMembers(wang, name)])
  await untilPresent(backend, id)
  await section(gu, '上级组织成员').getByRole('button', { name: '添加' }).click()
  await tap(gu, '从本组织空间内选择', '周雅宁', '确定', '确认邀请')
  await expect(section(wang, '上级组织成员')).toContainText('周雅宁')
  await expect(gu.getByRole('button', { name: '删除' }), 'she is still waited for').toBeHidden()

  await answerInvitation(zhou, name, '同意')
  await zhou.getByRole('article').filter({ hasText: name }).getByRole('button', { name: '前往频道' }).click()
  await expect(zhou.getByRole('tab', { name: '合同视图' })).toBeVisible()
  // The two who were there and the new member make 3. Without this wait the removal could come
  // before she has entered.
  await untilPresent(backend, id, 3)
  await tap(gu, '删除', '确认移除')
  await expect(zhou.getByText('您已被移出签约频道')).toBeVisible()
  await expect(section(wang, '上级组织成员')).not.toContainText('周雅宁')

  await untilAnswered(gu)
  await tap(gu, '解散签约', '确认取消')
  // Where each is led may differ, so either the home page or a space will do.
  for (const phone of [gu, wang]) await expect(phone).toHaveURL(/home\/index|space-details/)
  await wang.goto(`/#/${CHATS}`)
  // Waits until the list has loaded. The check after it would also pass on a page that is still
  // empty.
  await expect(wang.getByText('顾明远').first()).toBeVisible()
  await expect(wang.getByText(name, { exact: true })).toBeHidden()
})

test('a representative hands over the seat of a signed contract, and is out once it is taken', async ({ openAs, backend }) => {
  const { purchase } = backend.demo.contracts
  const [lin, gu] = [await openAs('林嘉树', CHATS), await openAs('顾明远', CHATS)]
  await Promise.all([openMembers(lin, purchase.name), openMembers(gu, purchase.name)])
  // The five taps go from the member page through the choice of a successor to the final question.
  await tap(lin, '更换代表', '确认更换', '王启明', '确定')
  await expect(lin.getByText('对方同意后您将被移出该签约频道')).toBeVisible()
  await tap(lin, /^确认$/, '知道了')
  // The successor is not counted before accepting, so the party still has its one representative.
  await expect(section(lin, '乙方成员')).toContainText('人数：1')
  // While the handover is pending, a second one cannot be started.
  await expect(lin.getByRole('button', { name: '更换代表' })).toBeHidden()

  const wang = await openAs('王启明', NOTICES)
  await answerInvitation(wang, purchase.name, '同意')
  await expect(lin.getByText('您已被移出签约频道')).toBeVisible()
  await expect(section(gu, '乙方成员')).toContainText('王启明')
  await expect(section(gu, '乙方成员')).not.toContainText('林嘉树')
})

test('a representative leads his party out, and the initiator changes to the seat that he has left', async ({ openAs, backend }) => {
  const { testingGroup } = backend.demo.contracts
  const [gu, wang] = [await openAs('顾明远', 'pages/contract-view/contract-view', { id: testingGroup.id }), await openAs('王启明', CHATS)]
  await openMembers(wang, testingGroup.name)
  await untilPresent(backend, testingGroup.id)
  await tap(wang, '退出签约', '下级组织全员退出', '确认退出')
  await expect(wang).toHaveURL(/home\/index|space-details/)

  // The picture for adding a representative within a party's button marks its seat as empty.
  const freeSeat = (party: RegExp) => gu.getByRole('button', { name: party }).getByRole('img', { name: '添加代表' })
  await freeSeat(/^下级组织/).click()
  await tap(gu, '入座成为下级组织代表')
  // He still holds the seat of the upper organisation, and nobody can sit for both parties. He has
  // to leave that one before the other is open to him.
  await expect(gu.getByText('无法入座该签约代表位置')).toBeVisible()
  await tap(gu, '我知道了', /^上级组织/, '离席', /^确认$/)
  await expect(freeSeat(/^上级组织/)).toBeVisible()
  // Who he is now comes in an answer of its own.
  await untilAnswered(gu)
  await tap(gu, /^下级组织/, '入座成为下级组织代表')
  await expect(gu.getByText('下级组织（检测认证专业组）')).toBeVisible()
  await tap(gu, /^确认$/)
  await expect(gu.getByRole('button', { name: /^下级组织/ }).getByRole('img', { name: '顾明远' })).toBeVisible()
})

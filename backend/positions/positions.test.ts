/*
 * Runs the position calls against a started backend and its demo data, from adopting rules and
 * using them in a contract to setting a ratio and listing holders. Each test starts and closes its
 * own server and signs its callers in by name. Refusals are recognised by a part of their message,
 * so a change of wording there breaks tests here.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { getModuleData, savePostRules, type ModuleData, type PostRule } from '@/api/contractModule'
import { getPositionMembers } from '@/api/position'
import { adoptRules, createIncomeRatio, getAdoptedRules, getIncomeRatio, getRuleBase, PositionType } from '@/api/postRule'
import { JoinOrder } from '@/api/spaceMember'
import { startServer, type Backend } from '../server.ts'
import { findModulePlace } from '../signing/testing.ts'
import { callAs } from '../testing.ts'

let backend: Backend
// Port 0 lets the system choose a free port, so servers that run side by side do not collide.
beforeEach(async () => { backend = await startServer({ port: 0 }) })
afterEach(() => backend.close())

test('a lower organisation adopts into the base of its tree, each rule once, and nothing for everyone\'s posts', async () => {
  const { spaces: { alliance, jiangsu }, positions: { rules } } = backend.demo
  const [wang, outsider] = [await callAs(backend, '王启明'), await callAs(backend, '赵一航')]
  const entries = (...chosen: PostRule[]) => chosen.map(({ id, did }) => ({ did, orgId: jiangsu.node.id, ruleId: id }))
  const before = (await wang(getAdoptedRules, { orgId: jiangsu.node.id }))!

  await expect(outsider(adoptRules, entries(rules.event))).rejects.toThrow('工具使用权限')
  await expect(outsider(getRuleBase, { orgId: alliance.node.id, postType: PositionType.EVERYONE })).rejects.toThrow('不在该组织内')
  // The whole list is checked before the first rule is stored, so one refused entry also holds
  // back the entry beside it.
  await expect(wang(adoptRules, entries(rules.event, rules.article))).rejects.toThrow('仅可由根组织添加')
  await wang(adoptRules, entries(rules.review, rules.referral, rules.teaching))
  // The base is asked for at alliance although jiangsu adopted, since the tree shares it. It is
  // exactly one longer than before: of the three rules sent, only review was new, and the newest
  // stands first.
  expect(await wang(getAdoptedRules, { orgId: alliance.node.id })).toMatchObject([{ id: rules.review.id }, ...before])
})

test('a contract takes only adopted rules, with the library\'s own text', async () => {
  const { contracts: { editor }, positions: { rules } } = backend.demo
  const gu = await callAs(backend, '顾明远')
  const place = await findModulePlace(gu, editor.id, 'POST_RULE')
  const save = (...postRuleModuleList: PostRule[]) => gu(savePostRules, { ...place, postRuleModuleList, showFlag: 'Y' })

  await expect(save(rules.review)).rejects.toThrow('不在组织的规则库中')
  // The same rule goes in twice, first with altered text. One entry must remain, with the
  // library's wording.
  await save({ ...rules.teaching, ruleContent: '每课时 8000 元' }, rules.teaching)
  const { postRuleModuleList } = await gu(getModuleData, { id: place.moduleId }) as ModuleData<'POST_RULE'>
  expect(postRuleModuleList).toMatchObject([{ id: rules.teaching.id, ruleContent: rules.teaching.ruleContent }])
})

test('an enterprise has one ratio, which adds up to 100 and is set with the tool', async () => {
  const { space, node } = backend.demo.spaces.hengyue
  const [governor, employee] = [await callAs(backend, '王启明'), await callAs(backend, '林嘉树')]
  const ratio = (employeeRatio: number, enterpriseRatio: number) => ({ spaceId: space.id, opeId: node.id, employeeRatio, enterpriseRatio })

  // 100 and 0 add up correctly, so this refusal can only be about the tool.
  await expect(employee(createIncomeRatio, ratio(100, 0))).rejects.toThrow('工具使用权限')
  await expect(governor(createIncomeRatio, ratio(30, 60))).rejects.toThrow('比例之和')
  await governor(createIncomeRatio, ratio(30, 70))
  // A second create replaces the first ratio, so the employee reads 0 and 100 afterwards, not 30
  // and 70.
  await governor(createIncomeRatio, ratio(0, 100))
  expect(await employee(getIncomeRatio, { spaceId: space.id })).toMatchObject(ratio(0, 100))
})

test('the tool lists holders with their signed and unsigned positions, and tells where the viewer is in the channel', async () => {
  const { spaces: { shanghai: { space, node } }, contracts: { secretary, trainer } } = backend.demo
  const query = { spaceId: space.id, opeId: node.id, spaceType: space.kind, joinTimeSort: JoinOrder.EARLIEST_FIRST }
  const [gu, lin] = [await callAs(backend, '顾明远'), await callAs(backend, '林嘉树')]

  const positions = (await gu(getPositionMembers, query))!.flatMap(({ contractRespList }) => contractRespList)
  expect(positions).toContainEqual(expect.objectContaining({ id: secretary.id, sts: 'SIGNED_SUCCESS', joined: 'Y' }))
  // This position is still unsigned, which must not keep it off the list.
  expect(positions).toContainEqual(expect.objectContaining({ id: trainer.id, sts: 'CONFIRMING' }))
  await expect(lin(getPositionMembers, query)).rejects.toThrow('工具使用权限')
})

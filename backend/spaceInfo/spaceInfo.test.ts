import { afterAll, expect, test } from 'vitest'
import { createBulletin, deleteBulletin, getBulletin, getBulletins, modifyBulletin } from '@/api/bulletin'
import { SpaceType } from '@/api/space'
import { getScannedCard } from '@/api/spaceCard'
import { getOrgInfo, saveOrgInfo, saveUnverifiedInfo } from '@/api/spaceInfo'
import { startServer } from '../server.ts'
import { callAs } from '../testing.ts'

const backend = await startServer({ port: 0 })
afterAll(backend.close)
const { spaces, spaceInfo } = backend.demo
const [governor, member, outsider] = await Promise.all([callAs(backend, '顾明远'), callAs(backend, '周雅宁'), callAs(backend, '赵一航')])

test('governors keep at most three bulletins, which only members read', async () => {
  const spaceId = spaces.storage.space.id
  const draft = { id: null, spaceId, spaceType: SpaceType.PROJECT, title: '停电通知', sort: 1, content: '周三停电' }
  const { id } = spaceInfo.bulletins.safety
  await expect(member(createBulletin, draft)).rejects.toThrow('治理人')
  await expect(member(modifyBulletin, { ...draft, id })).rejects.toThrow('治理人')
  await expect(outsider(getBulletin, { id })).rejects.toThrow('不在该数字空间')

  await governor(createBulletin, draft)
  await expect(governor(createBulletin, draft)).rejects.toThrow('最多只可添加3个公告')
  await governor(deleteBulletin, { id })
  expect(await member(getBulletin, { id })).toBeNull()
  expect((await member(getBulletins, { spaceId }))!.map(({ title }) => title)).toEqual(['停电通知', '周例会改至周五上午'])
})

test('only governors write a space\'s information, and only a linked enterprise can be named its operator', async () => {
  const spaceId = spaces.alliance.space.id
  await expect(member(saveUnverifiedInfo, { spaceId: spaces.qiming.space.id, spaceIntroduce: '改' })).rejects.toThrow('治理人')
  await expect(outsider(saveOrgInfo, { spaceId })).rejects.toThrow('治理人')
  await expect(governor(saveOrgInfo, { spaceId, entId: spaces.storage.node.id })).rejects.toThrow('关联企业')

  await governor(saveOrgInfo, { spaceId, entId: spaces.hengyue.node.id, entName: '冒名的企业' })
  expect(await outsider(getOrgInfo, { spaceId })).toMatchObject({ entName: spaces.hengyue.node.name, customInformationItemList: [] })
})

test('the card of a lower organisation counts its own signed contracts, and not those of its neighbours', async () => {
  expect(await member(getScannedCard, { spaceId: spaces.shanghai.space.id })).toMatchObject({ contractCount: 3, lowerContractCount: 1 })
})

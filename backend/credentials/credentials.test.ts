import { afterAll, expect, test } from 'vitest'
import { ANY_CREDENTIAL, CredentialStatus, findCredentials, findOperationSpaces, getCredential, getMemberCredentialStats } from '@/api/credential'
import { SpaceType } from '@/api/space'
import { startServer } from '../server.ts'
import { join, leave } from '../spaces/memberships.ts'
import { callAs } from '../testing.ts'

const backend = await startServer({ port: 0 })
afterAll(backend.close)
const { users, spaces } = backend.demo
const everything = { current: 1, pageSize: 100, spaceTypeFilter: ANY_CREDENTIAL, statusFilter: ANY_CREDENTIAL, spaceId: null, userId: null }

test('a credential lapses with its membership, and the filters whose value is 0 find it', async () => {
  const zhao = await callAs(backend, '赵一航')
  leave(backend.api, join(backend.api, { userId: users.zhao.id, nodeId: spaces.alliance.node.id }), users.gu.id)
  join(backend.api, { userId: users.zhao.id, nodeId: spaces.storage.node.id })

  const find = async (filter: object) => (await zhao(findCredentials, { ...everything, tabType: 'access', ...filter })).data.map(row => row.spaceId)
  expect(await find({ statusFilter: CredentialStatus.INVALID })).toEqual([spaces.alliance.space.id])
  expect(await find({ spaceTypeFilter: SpaceType.ORGANISATION })).toEqual([spaces.alliance.space.id])
  expect(await find({ statusFilter: CredentialStatus.VALID })).toContain(spaces.storage.space.id)
})

test('another member\'s credentials are open only within a shared space', async () => {
  const [gu, wang] = await Promise.all([callAs(backend, '顾明远'), callAs(backend, '王启明')])
  const { engineer } = backend.demo.contracts
  const zhouAtQiming = { userId: users.zhou.id, spaceId: spaces.qiming.space.id }

  // A name that is only proposed in an amendment stands on no credential.
  engineer.name = '总经理岗位合约'
  const { data } = await gu(findOperationSpaces, { ...everything, ...zhouAtQiming })
  expect(data.map(row => row.spaceId)).toEqual([zhouAtQiming.spaceId])
  const { credentialId, contractId, postName } = data[0]!.postCredentials![0]!
  expect([contractId, postName]).toEqual([engineer.id, '电气工程师岗位合约'])

  await expect(gu(findOperationSpaces, { ...everything, userId: users.zhou.id })).rejects.toThrow('无权')
  await expect(wang(getMemberCredentialStats, zhouAtQiming)).rejects.toThrow('无权')
  await expect(wang(getCredential, { id: credentialId })).rejects.toThrow('无权')
})

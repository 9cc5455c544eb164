import { afterAll, expect, test } from 'vitest'
import { agreeAgreement, AgreementTag, getAgreement, getAgreements } from '@/api/agreement'
import { startServer } from '../server.ts'
import { callAs, playStandIn } from '../testing.ts'

const backend = await startServer({ port: 0 })
afterAll(backend.close)

test('a new version is marked for each user until he agrees to that version', async () => {
  const [gu, zhou] = await Promise.all([callAs(backend, '顾明远'), callAs(backend, '周雅宁')])
  const listed = async (caller = gu) => (await caller(getAgreements, { tag: AgreementTag.REAL_NAME }))[0]!
  const first = await listed()
  expect(first.isLastVersion).toBe(false)

  playStandIn(backend, '平台协议', first.name, '发布新版本', { changes: '<b>新条款</b>' })
  const second = await listed()
  expect(second).toMatchObject({ agreementId: first.agreementId, version: '2.0', isLastVersion: true })
  expect((await gu(getAgreement, { id: second.id })).contents).toContain('&lt;b&gt;新条款')

  await gu(agreeAgreement, [first])
  await expect(gu(agreeAgreement, [second, { ...second, version: '9.0' }])).rejects.toThrow('协议不存在')
  expect((await listed()).isLastVersion).toBe(true)
  await gu(agreeAgreement, [second])
  expect((await listed()).isLastVersion).toBe(false)
  expect((await listed(zhou)).isLastVersion).toBe(true)
})

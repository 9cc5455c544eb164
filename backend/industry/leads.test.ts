import { afterEach, beforeEach, expect, test } from 'vitest'
import { answerLeadApplication, getProjectLead, LeadAnswer } from '@/api/lead'
import { getSystemMessages } from '@/api/notice'
import { Capacity } from '@/api/space'
import { startServer, type Backend } from '../server.ts'
import { callAs } from '../testing.ts'
import { applyToLead } from './leads.ts'

let backend: Backend
beforeEach(async () => { backend = await startServer({ port: 0 }) })
afterEach(() => backend.close())

test('only the publisher hands a lead over, once; the rival is told, and the lead leaves the public eye', async () => {
  const { lead, application: { id } } = backend.demo.industry
  const [publisher, rival] = [await callAs(backend, '顾明远'), await callAs(backend, '赵一航')]
  applyToLead(backend.api, 6, lead)
  const agreement = { id, status: LeadAnswer.AGREE, inviteIsInternal: Capacity.NATURAL_PERSON }
  await expect(rival(answerLeadApplication, agreement)).rejects.toThrow('申请不存在')
  expect(await rival(getProjectLead, { id: lead.id })).not.toBeNull()

  expect((await publisher(answerLeadApplication, agreement)).spaceCreateResp?.spaceName).toBe(lead.projectName)
  await expect(publisher(answerLeadApplication, agreement)).rejects.toThrow('该申请已处理')
  expect((await rival(getSystemMessages, { categoryId: 1, current: 1 })).data[0]?.templateType).toBe('YCTSS')
  expect(await rival(getProjectLead, { id: lead.id })).toBeNull()
  expect(await publisher(getProjectLead, { id: lead.id })).not.toBeNull()
})

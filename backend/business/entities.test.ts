import { afterEach, beforeEach, expect, test } from 'vitest'
import { EconomyStatus, findEconomyEntities, getApprovalRecords, getEconomyEntity, getEconomyOfSpace, reviewEconomyEntity } from '@/api/economy'
import { saveEconomyEntity, takeDownEconomyEntity, type EconomyApplication } from '@/api/economy'
import { getOpportunity } from '@/api/opportunity'
import { getProjectInfo, saveProjectInfo, type ProjectInformation } from '@/api/projectInfo'
import { startServer, type Backend } from '../server.ts'
import { callAs, playStandIn, type Caller } from '../testing.ts'
import type { Entity } from './records.ts'
import { AUTO_REVIEW } from './reviewStandIns.ts'

const { PUBLISHED } = EconomyStatus

let backend: Backend
let gu: Caller, zhou: Caller, outsider: Caller
beforeEach(async () => {
  backend = await startServer({ port: 0 })
  gu = await callAs(backend, '顾明远')
  zhou = await callAs(backend, '周雅宁')
  outsider = await callAs(backend, '赵一航')
})
afterEach(() => backend.close())

const toApplication = ({ id, spaceId, profile }: Entity, changes?: Partial<EconomyApplication>): EconomyApplication =>
  ({ ...profile, id, spaceId, status: PUBLISHED, businessGroupEnum: 'ECONOMIC_UPDATE', userDto: {}, ...changes })

test('an entity is public only after both reviews and until its take-down, and its log tells each step', async () => {
  const entity = backend.demo.business.entities.rejected
  const decision = { spaceId: entity.spaceId, reasonsRejection: '', userDto: {} }
  const pass = (person: Caller) => person(reviewEconomyEntity, { ...decision, status: PUBLISHED })

  await zhou(saveEconomyEntity, toApplication(entity))
  await expect(zhou(saveEconomyEntity, toApplication(entity))).rejects.toThrow('您提交的信息正在审核中')
  await expect(pass(gu)).rejects.toThrow('状态已变更')
  playStandIn(backend, AUTO_REVIEW, entity.profile.name, '通过')
  expect(await outsider(getEconomyOfSpace, { spaceId: entity.spaceId })).toBeNull()
  await expect(pass(zhou)).rejects.toThrow('暂无经济体管理')
  const seen = '2026-01-01 00:00:00'
  await expect(gu(reviewEconomyEntity, { ...decision, status: PUBLISHED, seen })).rejects.toThrow('已有更新')
  await pass(gu)
  await expect(gu(takeDownEconomyEntity, { ...decision, seen })).rejects.toThrow('已有更新')
  await expect(pass(gu)).rejects.toThrow('状态已变更')
  await outsider(getEconomyEntity, { id: entity.id })
  expect(await outsider(getEconomyEntity, { id: entity.id })).toMatchObject({ status: PUBLISHED, reasonsRejection: '', viewNum: 1 })

  await gu(takeDownEconomyEntity, { ...decision, reasonsRejection: '已停业' })
  expect(await outsider(getEconomyEntity, { id: entity.id })).toBeNull()
  const steps = (await gu(getApprovalRecords, { economicId: entity.id }))!
  expect(steps.map(({ status }) => status)).toEqual([3, 1, 5, 0, 2, 5, 0])
  expect(steps[0]).toMatchObject({ nickName: '顾明远', description: '已停业' })
  await expect(outsider(getApprovalRecords, { economicId: entity.id })).rejects.toThrow('无权')
})

test('only the reviewers of the same industry list what is not published', async () => {
  const { energy, culture } = backend.demo.platform.industries
  expect((await gu(findEconomyEntities, { industryId: energy.id, status: [0, 5], current: 1 })).totalCount).toBe(2)
  await expect(gu(findEconomyEntities, { industryId: culture.id, status: null, current: 1 })).rejects.toThrow('暂无经济体管理')
  await expect(outsider(findEconomyEntities, { industryId: energy.id, status: [1, 5], current: 1 })).rejects.toThrow('暂无经济体管理')
})

test('a faulty or unauthorised application changes nothing', async () => {
  const { storage } = backend.demo.business.entities
  const faults: [Caller, Partial<EconomyApplication>, string][] = [
    [outsider, {}, '暂无成为经济体'],
    [zhou, {}, '仅向治理人开放'],
    [gu, { id: undefined }, '请重新进入'],
    [gu, { name: 'ab' }, '禁止输入英文'],
    [gu, { name: '园区！' }, '禁止输入特殊字符'],
    [gu, { videoCover: '' }, '视频封面'],
  ]
  for (const [person, changes, message] of faults) await expect(person(saveEconomyEntity, toApplication(storage, changes))).rejects.toThrow(message)
  expect(storage.status).toBe(PUBLISHED)
})

test('a change that awaits its review does not show through the opportunities of the space', async () => {
  const { entities, opportunities } = backend.demo.business
  await gu(saveEconomyEntity, toApplication(entities.storage, { name: '未经审核' }))
  expect(await outsider(getOpportunity, { id: opportunities.cabinets.id })).toMatchObject({ economicName: '', economicInfo: null })
})

test('members read the project information, and the governors of the whole project write it', async () => {
  const { spaceId, details } = backend.demo.business.projectInfo
  const save = (person: Caller, changes: Partial<ProjectInformation>) => person(saveProjectInfo, { ...details, spaceId, ...changes })
  await expect(outsider(getProjectInfo, { spaceId })).rejects.toThrow('不在该数字空间')
  await expect(save(zhou, {})).rejects.toThrow('仅向治理人开放')
  await expect(save(gu, { contactPhone: '12000000000' })).rejects.toThrow('手机号码格式错误')
  await expect(save(gu, { budget: 100, budgetMax: 20 })).rejects.toThrow('起始金额')
  await save(gu, { cooperationNeedsType: 0, budget: '0', budgetMax: '10' })
  expect(await zhou(getProjectInfo, { spaceId })).toMatchObject({ cooperationNeeds: '资源入股', budget: 0, budgetMax: 10 })
})

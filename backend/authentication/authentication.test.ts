import { afterEach, beforeEach, describe, expect, test } from 'vitest'
import {
  EntType,
  findEnterpriseAuth,
  personAuth,
  Relation,
  ReviewStatus,
  submitEnterpriseAuth,
  updateEnterpriseAuth,
  type EnterpriseAuth,
} from '@/api/authentication'
import { ocrBusinessLicense, ocrIdCare } from '@/api/recognition'
import { SpaceState } from '@/api/space'
import { AuthStatus, getUserInfo } from '@/api/user'
import { signIn } from '../demo/users.ts'
import { startServer, type Backend } from '../server.ts'
import { callAs, playStandIn, type Caller } from '../testing.ts'
import { markOf, samples } from './samples.ts'

let backend: Backend
let gu: Caller
beforeEach(async () => {
  backend = await startServer({ port: 0 })
  gu = await callAs(backend, '顾明远')
})
afterEach(() => backend.close())

test('a person is verified by the name and the number of one test identity', async () => {
  const zhao = await callAs(backend, '赵一航')
  const { realName, idCardNo } = samples['id-zhao'].fields
  expect(await zhao(personAuth, { realName: '陈思雨', idCardNo, phoneNo: '' })).toMatchObject({ result: false })
  expect(await zhao(getUserInfo)).toMatchObject({ authStatus: AuthStatus.UNVERIFIED })

  expect(await zhao(personAuth, { realName, idCardNo: idCardNo.toLowerCase(), phoneNo: '13900000000' })).toEqual({ result: true })
  expect(await zhao(getUserInfo)).toMatchObject({ authStatus: AuthStatus.VERIFIED, idCardNoDesensit: '990***********006X', phoneNo: '13800000006' })
  expect(JSON.stringify(backend.demo.users.zhao)).not.toContain(idCardNo)
})

test('recognition reads an uploaded sample of the kind and side that is asked for', async () => {
  const body = new FormData()
  body.append('file', new Blob([new Uint8Array(markOf('id-back'))]), 'card.png')
  const headers = { accessToken: (await signIn(backend, '周雅宁')).accessToken }
  const { data: { originUrl: imageUrl } } = await (await fetch(`${backend.url}/v1-zanth/im/image/upload`, { method: 'POST', headers, body })).json()

  expect(await gu(ocrIdCare, { imageUrl, side: 'back' })).toEqual(samples['id-back'].fields)
  expect(await gu(ocrIdCare, { imageUrl, side: 'face' })).toBeNull()
  expect(await gu(ocrBusinessLicense, { imageUrl })).toBeNull()
  expect(await gu(ocrBusinessLicense, { imageUrl: '/files/../world.json' })).toBeNull()
})

describe('an enterprise', () => {
  const entName = '上海明远工程咨询有限公司'
  const review = (label: string, values?: Record<string, string>) => playStandIn(backend, '企业认证审核', entName, label, values)
  let form: EnterpriseAuth
  let spaceId: number

  beforeEach(async () => {
    spaceId = backend.demo.spaces.unauthenticated.space.id
    const passed = await gu(findEnterpriseAuth, { spaceId: backend.demo.spaces.qiming.space.id })
    form = { ...passed!, spaceId, entName, licenceNo: 'NEW1' }
  })

  test('goes through review, rejection and correction to its pass', async () => {
    const { space, node } = backend.demo.spaces.unauthenticated
    const noticeKinds = () => backend.api.world.table('notices').filter(({ content }) => content.includes(space.name)).map(notice => notice.templateType)

    // The form says that it has passed, which must count for nothing.
    expect(await gu(submitEnterpriseAuth, form)).toEqual({ result: true })
    expect(space.state).toBe(SpaceState.UNDER_REVIEW)
    expect(await gu(submitEnterpriseAuth, form)).toMatchObject({ result: false, errorReason: expect.stringContaining('审核中') })

    review('驳回', { reason: '影像不清晰' })
    expect(space.state).toBe(SpaceState.REJECTED)
    expect(await gu(findEnterpriseAuth, { spaceId })).toMatchObject({ status: ReviewStatus.REJECTED, refuseReason: '影像不清晰' })

    await gu(updateEnterpriseAuth, { ...form, licenceAddress: '新地址', legalCertNo: '' })
    review('通过')
    expect(await gu(findEnterpriseAuth, { spaceId }))
      .toMatchObject({ status: ReviewStatus.PASSED, refuseReason: '', licenceAddress: '新地址', legalCertNo: form.legalCertNo })
    expect(space).toMatchObject({ state: SpaceState.NORMAL, authPersonId: backend.demo.users.gu.id })
    expect(node.name).toBe(entName)
    expect(noticeKinds()).toEqual(expect.arrayContaining(['TJRZBH', 'TJRZTG']))
  })

  test('that has passed stays in force while a correction is reviewed', async () => {
    const { space, node } = backend.demo.spaces.qiming
    const read = () => gu(findEnterpriseAuth, { spaceId: space.id })
    const passed = (await read())!
    const corrected = { ...passed, entName: '上海启明新能源有限公司' }
    const reviewCorrection = (label: string) => playStandIn(backend, '企业认证审核', corrected.entName, label)

    expect(await gu(updateEnterpriseAuth, { ...corrected, licenceNo: 'NEW2' })).toMatchObject({ result: false })
    for (const [label, status] of [['驳回', ReviewStatus.REJECTED], ['通过', undefined]] as const) {
      expect(await gu(updateEnterpriseAuth, corrected)).toEqual({ result: true })
      expect(await gu(updateEnterpriseAuth, corrected)).toMatchObject({ result: false, errorReason: expect.stringContaining('审核中') })
      expect(await read()).toMatchObject({ entName: passed.entName, status: ReviewStatus.PASSED, correction: { entName: corrected.entName } })
      reviewCorrection(label)
      expect((await read())!.correction?.status).toBe(status)
      expect(space.state).toBe(SpaceState.NORMAL)
    }
    expect(await read()).toMatchObject({ entName: corrected.entName, status: ReviewStatus.PASSED })
    expect(node.name).toBe(corrected.entName)
  })

  test.each<[Partial<EnterpriseAuth>, string]>([
    [{ authType: Relation.AUTHORISED_PERSON }, '请完善授权书'],
    [{ entType: EntType.SELF_EMPLOYED, legalCertNo: '' }, '请填写证件号码'],
    [{ licenceNo: samples['licence-hengyue'].fields.licenceNo.toLowerCase() }, '该企业已在其他数字空间认证或正在审核'],
  ])('with %j is not taken', async (changes, errorReason) => {
    expect(await gu(submitEnterpriseAuth, { ...form, ...changes })).toEqual({ result: false, errorReason })
    expect(await gu(findEnterpriseAuth, { spaceId })).toBeNull()
  })

  test('is handed in only by a verified governor of its own space', async () => {
    const member = await callAs(backend, '周雅宁')
    await expect(member(submitEnterpriseAuth, form)).rejects.toThrow('治理人')
    await expect(gu(submitEnterpriseAuth, { ...form, spaceId: backend.demo.spaces.storage.space.id })).rejects.toThrow('企业空间')
    backend.demo.users.gu.authStatus = AuthStatus.UNVERIFIED
    await expect(gu(submitEnterpriseAuth, form)).rejects.toThrow('实名认证')
  })

  test('shows its legal person to members masked, and nothing to outsiders', async () => {
    await gu(submitEnterpriseAuth, { ...form, authType: Relation.AUTHORISED_PERSON, authFileUrl: '/files/letter.pdf', authFileName: '授权书.pdf' })
    const [member, outsider] = await Promise.all([callAs(backend, '周雅宁'), callAs(backend, '赵一航')])

    const seen = await member(findEnterpriseAuth, { spaceId })
    expect(seen).toMatchObject({ legalRealNameDesensitize: '顾**', legalCertNoDesensitize: '990***********0011', authFileName: '授权书.pdf' })
    expect(JSON.stringify(seen)).not.toMatch(new RegExp(`${form.legalCertNo}|顾明远|letter`))
    await expect(outsider(findEnterpriseAuth, { spaceId })).rejects.toThrow()
  })
})

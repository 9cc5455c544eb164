import { expect, test } from 'vitest'
import { EntType, Relation, ReviewStatus, type EnterpriseAuth } from '@/api/authentication'
import { bannerOf, emptyRecord, isComplete } from './enterpriseForm'

const filled: EnterpriseAuth = {
  ...emptyRecord,
  entType: EntType.STATE_OWNED,
  authType: Relation.LEGAL_PERSON,
  licenceFileUrl: '/files/a.png',
  entName: '名称',
  licenceNo: '1',
  provinceCode: '310000',
  licenceAddress: '地址',
  legalRealName: '姓名',
}

test.each<[Partial<EnterpriseAuth>, boolean]>([
  [{}, true],
  [{ licenceFileUrl: '' }, false],
  [{ entType: EntType.PRIVATE }, false],
  [{ entType: EntType.SELF_EMPLOYED }, false],
  [{ entType: EntType.PRIVATE, legalCertNo: 'E1234' }, true],
  [{ authType: Relation.AUTHORISED_PERSON }, false],
  [{ authType: Relation.AUTHORISED_PERSON, authFileUrl: '/files/a.pdf' }, true],
])('a filled form with %j is complete: %s', (changes, expected) => {
  expect(isComplete({ ...filled, ...changes })).toBe(expected)
})

test.each([
  [ReviewStatus.NOT_SUBMITTED, true, 'advice'],
  [ReviewStatus.UNDER_REVIEW, false, 'waiting'],
  [ReviewStatus.PASSED, true, 'passed'],
  [ReviewStatus.PASSED, false, 'advice'],
  [ReviewStatus.REJECTED, false, 'failed'],
])('status %i, read-only %s, shows the banner "%s"', (status, isOnly, tone) => {
  expect(bannerOf({ ...filled, status }, isOnly).tone).toBe(tone)
})

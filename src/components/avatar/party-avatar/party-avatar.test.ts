import { mount } from '@vue/test-utils'
import { beforeEach, describe, expect, test, vi } from 'vitest'
import type { ContractType } from '@/api/contract'
import { setStorage } from '@/platform/storage'
import PartyAvatar from './party-avatar.vue'
import type { PartyAvatarProps } from './contracts'

const draw = (contractType: ContractType, props: PartyAvatarProps) => mount(PartyAvatar, { props: { contractType, ...props } })

beforeEach(() => { setStorage('userPermissions', '["remove_a"]') })

test.each<[ContractType, string]>([
  ['CONT_ENT_JOB', '发 甲 乙 代乙 代甲 代授 代发授 - 授代 代授 代甲 授甲 甲 - -'],
  ['CONT_INDUSTRY', '发 甲 乙 代乙 代甲 - - - 代授 代授 代甲 - 甲 代授 -'],
  ['CONT_ORG_JOB', '发 委 受 代受 代委 - - 授受 代授 代授 代委 - 委 代授 -'],
  ['CONT_ORG', '发 上 下 代下 代上 - - - - 代授 代上 - 上 代授 代下'],
  ['CONT_PRO', '发 甲 乙 代乙 代甲 - - - - - 代甲 - 甲 - -'],
])('the badges of %s, by role', (contractType, words) => {
  const roles = [1, 2, 3, 4, 5, 6, 7, 8, 10, 11, 12, 13, 14, 15, 16]
  expect(roles.map(role => draw(contractType, { role }).text() || '-').join(' ')).toBe(words)
})

describe('who may be removed', () => {
  test.each<[ContractType, PartyAvatarProps, boolean]>([
    ['CONT_ENT_JOB', { role: 2 }, true],
    ['CONT_ENT_JOB', { role: 3 }, false],
    ['CONT_INDUSTRY', { role: 3, signedFlag: 'Y' }, true],
    ['CONT_INDUSTRY', { role: 3, isWaiting: true }, false],
    ['CONT_ORG_JOB', { role: 5 }, false],
    ['CONT_ORG', { role: 2 }, true],
    ['CONT_ORG', { role: 2, signedFlag: 'Y' }, false],
    ['CONT_PRO', { role: 3, showDelete: false }, false],
  ])('%s %o', (contractType, props, isOffered) => {
    expect(draw(contractType, { showDelete: true, ...props }).find('button').exists()).toBe(isOffered)
  })

  test('a position contract asks for the permission', () => {
    setStorage('userPermissions', '["quit_channel"]')
    expect(draw('CONT_ENT_JOB', { role: 2, showDelete: true }).find('button').exists()).toBe(false)
  })
})

test.each<[ContractType, PartyAvatarProps, boolean]>([
  ['CONT_ORG', { role: 16, signedFlag: 'Y' }, true],
  ['CONT_PRO', { role: 16, signedFlag: 'Y' }, false],
  ['CONT_PRO', { role: 5, signedFlag: 'Y' }, true],
  ['CONT_PRO', { role: 5 }, false],
  ['CONT_INDUSTRY', { role: 5, signedFlag: 'Y' }, false],
])('replacing the representative of %s %o', async (contractType, props, isOffered) => {
  const onUpdatePartyAgent = vi.fn()
  await draw(contractType, { ...props, userId: 7, isWaiting: true, onUpdatePartyAgent }).trigger('click')
  expect(onUpdatePartyAgent.mock.calls).toEqual(isOffered ? [[{ role: props.role, changeUserId: 7, isWaiting: true }]] : [])
})

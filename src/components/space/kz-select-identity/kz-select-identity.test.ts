/*
 * Plays a user's taps in the identity picker against a fake back end and checks which identity it
 * emits with `confirm`. `serve` sets the answers before the picker is mounted, since it loads its
 * identities on its own; `tap` then presses buttons and names by their text.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import '@/common/request'
import { userStore } from '@/store/userStore'
import KzSelectIdentity from './kz-select-identity.vue'

/**
 * `isInternal` is 0 for an enterprise and 1 for a person; `entState` 2 marks a verified enterprise
 * and 0 an unverified one.
 */
const verified = { isInternal: 0, entId: 7, entState: 2, spaceName: '启明储能', did: '' }
const unverified = { isInternal: 0, entId: 8, entState: 0, spaceName: '明远工程', did: '' }
/**
 * The cases tap `陈思雨`, the user's real name from `userStore`, and not this `name`.
 */
const person = { isInternal: 1, entId: 900, entState: 2, name: '服务公司' }
userStore.setUserInfo({ realName: '陈思雨' })

/** Fakes a back end with these identities. `isOpen` says whether the user has accepted the industry's agreement. */
function serve(identities: unknown[] | 'refused', isOpen: boolean) {
  // Each key is a piece of a request's URL. A request that matches none makes `find` return
  // undefined and the fake `fetch` throw.
  const answers = { listUserIdentity: identities, isOpenProtocol: isOpen, 'agreement/list': [{ id: 1, name: '共享协议' }] }
  vi.stubGlobal('fetch', async (url: string) => {
    const data = Object.entries(answers).find(([path]) => url.includes(path))![1]
    // A refusal still comes as a normal HTTP response; the `code` in its body tells it from a
    // success.
    return Response.json(data === 'refused' ? { code: 5000, message: '服务异常' } : { code: 1000, data })
  })
}

async function tap(text: string) {
  const found = [...document.querySelectorAll<HTMLElement>('button, b')].filter(element => element.textContent.trim() === text)
  // Takes the last match in the document. A text that isn't there throws, so a case can't pass by
  // skipping a tap.
  found.at(-1)!.click()
  await flushPromises()
}

// `tap` searches the whole document, so nothing of an earlier case may stay in it.
afterEach(() => { document.body.innerHTML = '' })

const use = '确定使用该身份'
// Columns: name, identities, whether the agreement was accepted before, taps in order, and the
// identity expected.
it.each([
  ['an employee joins for a verified enterprise', [verified, person], false, ['启明储能', use], { entId: 7, isCheckedPersion: false }],
  ['nobody joins for an unverified enterprise', [unverified], false, ['明远工程', use], undefined],
  ['a person who accepted earlier joins at once', [person], true, ['陈思雨', use], { entId: 900, isCheckedPersion: true }],
  ['a person is asked for consent first', [person], false, ['陈思雨', use], undefined],
  ['a person who consents taps again', [person], false, ['陈思雨', use, '同意', use], { entId: 900, isCheckedPersion: true }],
  ['a person who declines has not joined', [person], false, ['陈思雨', use, '不同意', use], undefined],
  ['the last choice counts', [verified, person], false, ['陈思雨', '启明储能', use], { entId: 7, isCheckedPersion: false }],
  ['without identities there is nothing to use', 'refused' as const, true, [use], undefined],
])('%s', async (_, identities, isOpen, taps, expected) => {
  serve(identities, isOpen)
  const picker = mount(KzSelectIdentity, { props: { industryId: 1 }, attachTo: document.body })
  await flushPromises()
  for (const text of taps) await tap(text)
  // Without an expected identity there must be no event at all; otherwise exactly one. Consent and
  // the second tap together may thus confirm just once.
  expect(picker.emitted('confirm')?.map(([identity]) => identity)).toEqual(expected && [expect.objectContaining(expected)])
  picker.unmount()
})

/*
 * Opens the voucher dialog with different sets of credentials and checks its text, the page behind
 * its button and that it closes afterwards. A single credential leads to its own details page;
 * none or several lead to the list.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it } from 'vitest'
import type { CredentialType } from '@/api/credential'
import { pages } from '@/pages'
import { startNavigation, topPage } from '@/platform/navigation'
import KzDigitalvoucherDialog from './kz-digitalvoucher-dialog.vue'

// Registers each path with an empty component, so that navigation works without loading real
// pages.
startNavigation(Object.fromEntries(Object.keys(pages).map(path => [path, async () => ({ default: {} })])))

let dialog: ReturnType<typeof openDialog>
/**
 * Ids count from 10 and names from 1: the first credential is `凭证1` with id 10, which the details
 * page gets as the string `'10'`.
 */
const openDialog = (types: CredentialType[]) => mount(KzDigitalvoucherDialog, {
  props: {
    voucherNumList: types.map((credentialType, i) => ({ credentialId: i + 10, credentialType, credentialName: `凭证${i + 1}` })),
    firstTitle: true,
    secondTitle: true,
    content: true,
    firstBtnName: true,
  },
})
// The panel is looked up in the whole document, so a dialog left over from an earlier case would
// be found first.
afterEach(() => dialog.unmount())

const folder = 'pages/personal-center/credential'
const list = [`${folder}/credential`, { type: '1', fromType: '2' }]
const detail = (page: string) => [`${folder}/${page}-credential-details`, { id: '10' }]

// Type 9 has no entry in `credentialTypes` and is expected to read as `运营权`. Of four credentials
// three are listed, followed by `更多`.
it.each([
  [[], '', list],
  [[1], '数字办公室准入权', detail('admission')],
  [[2], '数字办公室治理权', detail('governance')],
  [[3], '数字办公室运营权', detail('operation')],
  [[1, 2], '共计2个凭证凭证1准入权凭证2治理权', list],
  [[3, 2, 9], '共计3个凭证凭证1运营权凭证2治理权凭证3运营权', list],
  [[1, 1, 1, 1], '共计4个凭证凭证1准入权凭证2准入权凭证3准入权更多', list],
])('credentials of the types %j', async (types, text, target) => {
  dialog = openDialog(types as CredentialType[])
  dialog.vm.open()
  await flushPromises()
  const panel = document.querySelector<HTMLElement>('[role=dialog]')!
  expect(panel.textContent!.replace(/\s/g, '')).toBe(`🎉恭喜您，获得新的数字凭证${text}前往查看`)

  const button = [...panel.querySelectorAll('button')].find(({ textContent }) => textContent === '前往查看')!
  button.click()
  await flushPromises()
  expect([topPage()?.path, topPage()?.query]).toEqual(target)
  // The panel is hidden, not removed, which is why the reference taken before the click still
  // serves.
  expect(panel.style.display).toBe('none')
})

import type { Locator, Page } from '@playwright/test'

/** Taps buttons and ticks people, one after the other. Sheets and dialogs come last on their page, so the last match is the one on top. */
export async function tap(phone: Page, ...names: (string | RegExp)[]): Promise<void> {
  for (const name of names) await phone.getByRole('button', { name }).or(phone.getByRole('checkbox', { name })).last().click()
}

export const section = (phone: Page, name: string): Locator => phone.getByRole('region', { name, exact: true })

/** Goes from the list of chats to the member page of a contract's channel. */
export async function openMembers(phone: Page, contractName: string): Promise<void> {
  await phone.getByText(contractName, { exact: true }).click()
  await tap(phone, /^更多$/, '包含成员')
  await section(phone, '签约发起人').waitFor()
}

export async function findByPhone(phone: Page, phoneNo: string): Promise<void> {
  await tap(phone, '通过手机号查找')
  await phone.getByPlaceholder('请输入手机号').fill(phoneNo)
  await tap(phone, '搜索', /^添加$/)
}

/** Answers an invitation on a phone that shows the categories of its notices. */
export async function answerInvitation(phone: Page, contractName: string, answer: '同意' | '拒绝'): Promise<void> {
  await tap(phone, '邀请消息')
  await phone.getByRole('article').filter({ hasText: contractName }).getByRole('button', { name: answer, exact: true }).click()
}

import type { Page } from '@playwright/test'
import { roomOf } from '../../backend/contracts/rooms'
import { demoPassword } from '../../backend/demo/users'
import type { Backend } from '../../backend/server'
import { expect } from '../world'

/** What people do again and again in a contract's channel. */

export const moduleOf = (phone: Page, title: string) => phone.getByRole('region', { name: title })
export const tap = (phone: Page, name: string) => phone.getByRole('button', { name, exact: true }).click()

/** Opens a contract's channel on a phone that shows its list of chats, and turns to the contract. */
export async function openContract(phone: Page, name: string): Promise<void> {
  const chat = phone.getByText(name, { exact: true })
  // A short screen draws the older chats only once somebody scrolls.
  await expect(async () => {
    await phone.locator('.van-swipe-cell').filter({ visible: true }).last().scrollIntoViewIfNeeded()
    await expect(chat).toBeVisible({ timeout: 500 })
  }).toPass()
  await chat.click()
  await phone.getByRole('tab', { name: '合同视图' }).click()
  await expect(moduleOf(phone, '基本信息').getByRole('img', { name: '已填写' })).toBeVisible()
}

/** A phone shows a contract a moment before it hears of the others' steps. This waits until so many phones do. */
export const untilPresent = ({ api }: Backend, contractId: number, phones = 2): Promise<void> =>
  expect.poll(() => roomOf(api, contractId).present.size, 'phones in the contract').toBe(phones)

/** Taps "我方确认" once the time for reading is over. */
export const confirm = (phone: Page): Promise<void> => phone.getByRole('button', { name: '我方确认' }).click({ timeout: 20_000 })

export async function signWithPassword(phone: Page, password = demoPassword): Promise<void> {
  await tap(phone, '开始签名')
  await phone.getByPlaceholder('设置您的安全密钥').fill(password)
  await tap(phone, '安全进入')
}

export async function confirmWithName(phone: Page, name: string): Promise<void> {
  await confirm(phone)
  await tap(phone, '确定')
  await phone.getByPlaceholder('请输入您的真实姓名').fill(name)
  await tap(phone, '提交')
}

/** What people do in many journeys, and what takes more than a tap to play. */
import { readFileSync } from 'node:fs'
import { expect, type FileChooser, type Locator, type Page } from '@playwright/test'
import qrcode from 'qrcode'
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader'

type Files = Parameters<FileChooser['setFiles']>[0]

/** The file of a picture that the build draws under /static, to upload. */
export const samplePicture = (name = 'sample/site-plan'): string => `.cache/public/static/${name}.png`

/** Taps what opens the phone's file chooser, one after the other, and chooses the files. */
export async function chooseFiles(buttons: Locator | Locator[], files: Files = samplePicture()): Promise<void> {
  const taps = [buttons].flat()
  // The wait for the chooser must not run out while the page is still loading.
  await taps[0]!.waitFor()
  const chooser = taps[0]!.page().waitForEvent('filechooser')
  for (const button of taps) await button.tap()
  await (await chooser).setFiles(files)
}

/** The app leaves the front, as when a call comes in, or returns to it. */
export const setInFront = (phone: Page, isInFront: boolean): Promise<void> => phone.evaluate((value) => {
  Object.defineProperty(document, 'visibilityState', { configurable: true, value })
  document.dispatchEvent(new Event('visibilitychange'))
}, isInFront ? 'visible' : 'hidden')

/** Shows the opened scanner a code from the album: a text is drawn as a code first, a buffer is a picture already. */
export async function scanCode(phone: Page, code: string | Buffer): Promise<void> {
  const buffer = typeof code === 'string' ? await qrcode.toBuffer(code) : code
  const album = phone.getByRole('dialog', { name: '扫一扫' }).getByRole('button', { name: '从相册选择' })
  // While the browser is slow to refuse the camera, the permission's explanation may cover the button in the middle of a tap.
  await expect(phone.getByText('无法使用摄像头')).toBeVisible()
  await chooseFiles(album, { name: 'code.png', mimeType: 'image/png', buffer })
}

/** The picture of the code that a phone shows, also on a poster that it is about to draw, for another phone to scan. */
export async function photographCode(phone: Page): Promise<Buffer> {
  const picture = phone.getByAltText('二维码', { exact: true }).filter({ visible: true })
  await expect(picture).toHaveAttribute('src', /^data:/)
  return Buffer.from((await picture.getAttribute('src'))!.split(',')[1]!, 'base64')
}

export async function readQrCode(picture: Buffer): Promise<string> {
  prepareZXingModule({ overrides: { wasmBinary: readFileSync('node_modules/zxing-wasm/dist/reader/zxing_reader.wasm') } })
  const [code] = await readBarcodes(picture)
  return code?.text ?? ''
}

/** Signs in from the sign-in page as it opens. */
export async function signInByPassword(page: Page, phoneNo: string, password = 'woyuan123'): Promise<void> {
  await page.getByRole('button', { name: '账号密码登录' }).click()
  await page.getByPlaceholder('请输入手机号').fill(phoneNo)
  await page.getByPlaceholder('请输入密码').fill(password)
  await page.getByText('我已阅读并同意').tap()
  await page.getByRole('button', { name: '登录', exact: true }).click()
}

/**
 * Plays an outside party on the page /dev/: fills the fields, by label, of the item that holds the given words, and presses its button.
 * `playStandIn` of backend/testing.ts does the same without a browser.
 */
export async function playOnDevPage(desk: Page, party: string, words: string, label: string, values: Record<string, string> = {}): Promise<void> {
  const item = desk.locator(`details[id="${party}"] article`, { hasText: words })
  const form = item.locator('form', { has: desk.getByRole('button', { name: label, exact: true }) }).first()
  // The phone's call may still be on its way, and the page renews itself only every two seconds.
  await expect(async () => {
    await desk.goto(`/dev/?${new URLSearchParams({ party })}`)
    expect(await form.count(), `${party} offers "${label}" for "${words}"`).toBe(1)
  }).toPass({ timeout: 10_000 })

  for (const [name, value] of Object.entries(values)) {
    const field = form.getByLabel(name)
    await (await field.evaluate(element => element.matches('select')) ? field.selectOption(value) : field.fill(value))
  }
  await Promise.all([desk.waitForEvent('load'), form.getByRole('button').click()])
  await expect(desk.getByRole('alert')).toHaveCount(0)
}

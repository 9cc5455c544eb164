/** The scanner reads codes as people hold them before a phone: small, turned, pale and badly lit. */
import type { Page } from '@playwright/test'
import qrcode from 'qrcode'
import { scanCode } from '../actions'
import { button } from '../finding'
import { expect, test } from '../world'

const signInLink = 'https://app.example.com/pc/login?type=1&authCode=7f3a'
const signInPage = /#\/pages\/scan-login\/scan-login\?authCode=7f3a$/

/** A photo of a hard code, or without a text one of nothing. */
async function takePhoto(phone: Page, width: number, height: number, text?: string): Promise<string> {
  const code = text && await qrcode.toDataURL(text, { errorCorrectionLevel: 'H', margin: 1, width: 600 })
  return phone.evaluate(async ({ code, width, height }) => {
    const canvas = Object.assign(document.createElement('canvas'), { width, height })
    const context = canvas.getContext('2d')!
    context.fillStyle = '#3a3531'
    context.fillRect(0, 0, width, height)
    if (code) {
      const picture = new Image()
      picture.src = code
      await picture.decode()
      context.translate(width * 0.7, height * 0.4)
      context.rotate(0.6)
      context.globalAlpha = 0.2
      context.drawImage(picture, -90, -90, 180, 180)
    }
    return canvas.toDataURL('image/jpeg')
  }, { code, width, height })
}

/** Gives the phone a camera, which sees the photo that is put before it. */
async function giveCamera(phone: Page) {
  await phone.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 1280, height: 720 })
    const view = new Image()
    // A canvas sends a frame only when something is drawn.
    setInterval(() => canvas.getContext('2d')!.drawImage(view, 0, 0), 50)
    const streams: MediaStream[] = []
    const { mediaDevices } = navigator
    mediaDevices.getUserMedia = async () => streams[streams.push(canvas.captureStream()) - 1]!
    // WebKit makes `mediaDevices` anew, without this camera, once nothing holds it.
    Object.assign(window, { view, streams, mediaDevices })
  })
  return {
    show: (photo: string) => phone.evaluate((photo) => { (window as any).view.src = photo }, photo),
    isOn: () => phone.evaluate(() => (window as any).streams.some((stream: MediaStream) => stream.active)),
  }
}

async function openScanner(phone: Page) {
  await button(phone, '扫一扫').tap()
  await button(phone, '继续').tap()
}

test('a photo without a code is told, and one with a hard code is read', async ({ openAs }) => {
  const phone = await openAs('顾明远')
  await openScanner(phone)
  const choose = async (text?: string) => scanCode(phone, Buffer.from((await takePhoto(phone, 4000, 3000, text)).split(',')[1]!, 'base64'))
  await choose()
  await expect(phone.getByText('未识别到二维码')).toBeVisible()
  await choose(signInLink)
  await expect(phone).toHaveURL(signInPage)
})

test('the camera reads a hard code once the lost reader has come, and stops when the scanner closes', async ({ openAs }) => {
  const phone = await openAs('顾明远')
  const camera = await giveCamera(phone)
  await camera.show(await takePhoto(phone, 1280, 720))
  await phone.route('**/*.wasm', route => route.abort())
  await openScanner(phone)
  await expect(phone.getByText('正在准备扫描…')).toBeVisible()
  await expect.poll(camera.isOn).toBe(true)
  await phone.unroute('**/*.wasm')
  await expect(phone.getByText('将二维码放入框内，即可自动扫描')).toBeVisible()
  await button(phone, '关闭').tap()
  await expect.poll(camera.isOn).toBe(false)

  await button(phone, '扫一扫').tap()
  await camera.show(await takePhoto(phone, 1280, 720, signInLink))
  await expect(phone).toHaveURL(signInPage)
  await expect.poll(camera.isOn).toBe(false)
})

import { expect, test } from '@playwright/test'
import { PNG } from 'pngjs'
import { demoPassword, signIn } from '../../backend/demo/users'
import { findOnPath } from '../../scripts/chromium.js'
import { startBackend } from '../world'
import { WebKitPhone } from './webKitPhone'

test.skip(!process.env.CI && !findOnPath('WebKitWebDriver'), 'needs the Debian packages webkit2gtk-driver, xvfb and xauth')

/** Whether anything dark is painted in the top left corner. */
function hasBackArrow(screenshot: Buffer): boolean {
  const { data, width } = PNG.sync.read(screenshot)
  const side = 44
  const reds = Array.from({ length: side * side }, (_, i) => data[4 * (Math.floor(i / side) * width + i % side)]!)
  return reds.some(red => red < 100)
}

test('on WebKit a person signs in, sends a message, reads a contract and pays', async () => {
  test.slow()
  const backend = await startBackend()
  const phone = new WebKitPhone()
  try {
    await phone.start()
    await phone.goto(`${backend.url}/?system=ios#/pages/login/login`)
    await phone.evaluate(() => {
      const errors: string[] = []
      Object.assign(window, { errors })
      console.error = (...values) => errors.push(values.join(' '))
      addEventListener('error', event => errors.push(event.message))
      addEventListener('unhandledrejection', event => errors.push(String(event.reason)))
    })

    await phone.tap('账号密码登录')
    await phone.type('请输入手机号', '13800000001')
    await phone.type('请输入密码', demoPassword)
    await phone.tap('我已阅读并同意')
    await phone.tap('登录')

    await phone.tap('数字空间')
    await phone.tap(backend.demo.spaces.storage.space.name)
    await phone.see('空间规则')
    // WebKit has painted the top bar beside its place while the layout was right, so only the picture can tell.
    await expect.poll(() => phone.evaluate(() => document.querySelector('.open-enter-active'))).toBeNull()
    await expect.poll(async () => hasBackArrow(await phone.screenshot())).toBe(true)
    await phone.tap('返回')

    await phone.tap('消息')
    await phone.tap('周雅宁')
    await phone.type('发送消息', 'OK at 3 pm')
    await phone.tap('发送')
    // Yesterday's message is unread too, so only the new row tells that the back end has answered.
    await expect.poll(() => phone.evaluate(() => [...document.querySelectorAll('article')].at(-1)?.textContent)).toMatch(/OK at 3 pm.*未读/s)
    expect(backend.api.world.table('messages').filter(({ content }) => content === 'OK at 3 pm')).toHaveLength(1)

    // A page that was slid over must take taps again.
    await phone.tap('返回')
    await phone.tap('通讯录')
    await phone.see('新的好友')
    await phone.tap('返回')
    await phone.tap('储能项目周会')
    await phone.see('发送消息')
    await phone.tap('返回')
    await phone.tap('返回')

    await phone.tap('数字空间')
    await phone.tap('企业')
    await phone.tap('启明储能')
    await phone.tap('企业岗位')
    await phone.tap('现场主管岗位合约')
    await phone.tap('合同视图')
    await phone.see('发起确认')
    await phone.tap('返回')
    await phone.see('电气工程师岗位合约')
    await phone.tap('返回')
    await phone.tap('工具')
    await phone.tap('财务管理')
    await phone.tap('发起付款/待付款')
    await phone.tap('去支付')
    await phone.tap('支付宝支付')
    await phone.tap('确认付款')
    expect(await phone.evaluate(() => Reflect.get(window, 'errors'))).toEqual([])
    // WebKit opens a window only as part of a tap, so a request before it would end in nothing.
    await phone.turnToNewWindow()
    await phone.tap('确认支付')
    await phone.see('支付成功，请返回沃垣汇')
  }
  finally {
    await phone.close()
    await backend.close()
  }
})

test('on WebKit the chats are there after leaving the app and coming back', async () => {
  const backend = await startBackend()
  const phone = new WebKitPhone()
  try {
    await phone.start()
    await phone.goto(`${backend.url}/dev/`)
    await phone.evaluate((loginInfo) => {
      localStorage.setItem('isNoFirstLogin', 'true')
      localStorage.setItem('loginInfo', loginInfo)
    }, JSON.stringify(await signIn(backend, '顾明远')))
    // The browser keeps the pages that were left, and one of them could block the stored chats for all others.
    for (const start of ['first', 'second']) {
      await phone.goto(`${backend.url}/?${start}#/pages/chat/chat`)
      await phone.see('储能项目周会')
      await phone.goto(`${backend.url}/dev/`)
      await phone.goBack()
      await phone.see('储能项目周会')
    }
  }
  finally {
    await phone.close()
    await backend.close()
  }
})

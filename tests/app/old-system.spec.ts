import { expect, test } from '../world'

test('a system that is too old is asked for an update, and its opening screen gives way', async ({ page }) => {
  await page.addInitScript(() => {
    Reflect.deleteProperty(CSS, 'registerProperty')
    Object.assign(window, { Capacitor: { nativePromise: (plugin: string, method: string) => { document.title = `${plugin}.${method}` } } })
  })
  await page.goto('/#/pages/login/login', { waitUntil: 'networkidle' })
  await expect(page.getByText('请升级到 iOS 16.4 或更高版本')).toBeVisible()
  await expect(page).toHaveTitle('SplashScreen.hide')
})

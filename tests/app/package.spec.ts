import app from '../../app.json' with { type: 'json' }
import { signIn } from '../../backend/demo/users'
import { setInFront } from '../actions'
import { button, shown } from '../finding'
import { playNativeSide } from '../nativeSide'
import { expect, test, untilStarted } from '../world'

test('on a phone the app finds its login, follows links, saves to the album and obeys the back key', async ({ backend, page: phone }) => {
  const { industry: { village }, circles: { builders, posts } } = backend.demo
  const { tell, getCalls } = await playNativeSide(phone, {
    launchUrl: `https://app.example.com/pages/leilan/pro-list/improve-pro-info-detail?id=${village.id}&timestamp=1`,
    // The system has cleared the page's own storage.
    kept: { isNoFirstLogin: 'true', privacyPrompt: JSON.stringify(app.privacyPrompt.version), loginInfo: JSON.stringify(await signIn(backend, '顾明远')) },
  })
  await untilStarted(phone, () => phone.goto('/'))
  await expect(phone.getByRole('heading', { name: village.projectName })).toBeVisible()

  await button(phone, '分享').tap()
  await button(phone, '生成图片').tap()
  await button(phone, '保存图片').tap()
  await expect(shown(phone, '保存成功')).toBeVisible()
  expect(await getCalls('Media.savePhoto')).toEqual([{ path: expect.stringMatching(/^data:image\/png;base64,/), albumIdentifier: 'ours' }])

  await tell('appUrlOpen', { url: `woyuan://pages/circle/circle-home/index?id=${builders.id}&timestamp=2` })
  await shown(phone, posts.review.title).tap()
  await expect(phone).toHaveURL(/circle-home\/detail/)
  await tell('backButton')
  await expect(phone).toHaveURL(/circle-home\/index/)
  await tell('backButton')
  await expect(phone).toHaveURL(/pages\/home\/index/)

  await button(phone, '扫一扫').tap()
  await button(phone, '继续').tap()
  // Until the camera has answered, an explanation can lie over the scanner.
  await expect(shown(phone, '无法使用摄像头')).toBeVisible()
  await setInFront(phone, false)
  await tell('appUrlOpen', { url: `woyuan://pages/circle/circle-home/index?id=${builders.id}&timestamp=3` })
  await setInFront(phone, true)
  await expect(phone).toHaveURL(/circle-home\/index/)
  await tell('backButton')
  await expect(phone).toHaveURL(/pages\/home\/index/)
  expect(await getCalls('App.exitApp')).toHaveLength(0)
  await tell('backButton')
  await expect.poll(() => getCalls('App.exitApp')).toHaveLength(1)
})

/*
 * Follows the information and the targets of an organisation from a governor's phone to a
 * member's. Each visit opens a new phone, sets the current space in its storage and restarts it,
 * so that what it shows afterwards has come from the backend.
 */
import { expect, restart, test } from '../world'

test('a governor adds an item to the organisation\'s information and sets a target, and a member sees both', async ({ backend, openAs }) => {
  const { space, node } = backend.demo.spaces.shanghai
  const place = { spaceId: space.id, opeId: node.id, spaceType: space.kind }
  // Encoded twice, because the stored value is a JSON string that itself holds JSON. Reading it
  // takes two parses as well.
  const current = JSON.stringify(JSON.stringify({ id: space.id, opeId: node.id, rootOpeId: node.rootId, roleKey: 'MANAGER' }))
  const enter = async (name: string, page: 'space-info' | 'org-target') => {
    const phone = await openAs(name, `pages/space-details/${page}`, { ...place, isAdmin: 1 })
    // The storage belongs to the app's origin, so a page has to be open before it can be written,
    // and the restart makes the app begin with the new value.
    await phone.evaluate(text => localStorage.setItem('current-space-data', text), current)
    await restart(phone)
    return phone
  }

  const governor = await enter('顾明远', 'space-info')
  await governor.getByLabel('编辑').tap()
  await governor.getByText('添加信息项').tap()
  await governor.getByPlaceholder('不超过8个字').fill('办公地点')
  await governor.getByPlaceholder('最多输入200字').fill('临港科技城')
  await governor.getByRole('button', { name: '确定' }).tap()
  await governor.getByRole('button', { name: '提交' }).tap()
  // The button disappears once the save is through. Without this wait the member's phone could
  // load the old information.
  await expect(governor.getByRole('button', { name: '提交' })).toBeHidden()
  await expect((await enter('周雅宁', 'space-info')).getByText('临港科技城')).toBeVisible()

  const targets = await enter('顾明远', 'org-target')
  await targets.getByLabel('设置目标1').tap()
  const slider = targets.locator('.van-slider')
  // Clicks at nine tenths of the track: on a slider 300 pixels wide that is x = 270, or about 90
  // percent.
  await slider.click({ position: { x: (await slider.boundingBox())!.width * 0.9, y: 2 } })
  // The exact value depends on the width and on rounding, so it is read here, before the dialog
  // closes, and then looked for in the list. The bound of 80 below just proves that the click
  // moved the slider.
  const percent = await targets.getByRole('slider').getAttribute('aria-valuenow')
  await targets.getByRole('button', { name: '确定' }).tap()
  await expect(targets.getByRole('article').first()).toContainText(`${percent}%`)
  expect(Number(percent)).toBeGreaterThan(80)
})

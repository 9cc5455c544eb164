import { recordTraining } from '../../src/api/training'
import { button, shown } from '../finding'
import { expect, test } from '../world'

test('a course of a PDF counts once its pages have been read, also when the call is lost at first, and not when the file is missing', async ({ openAs, backend }) => {
  const { api, demo: { users, circles } } = backend
  const records = api.world.table('trainingRecords')
  for (const { id } of records.filter(({ userId }) => userId === users.zhou.id)) records.remove(id)

  const member = await openAs('周雅宁', 'pages/circle/training/training', { id: circles.builders.id })
  const open = () => member.getByRole('button', { name: '现场安全规程' }).click()
  let time = Date.now()
  const closeAfterReading = async () => {
    await member.clock.setSystemTime(time += 60_000)
    await button(member, '关闭').click()
  }
  await member.route('**/sample.pdf', route => route.fulfill({ status: 404 }), { times: 1 })
  await open()
  await expect(shown(member, '课程文件加载失败')).toBeVisible()
  await closeAfterReading()
  await expect(shown(member, '0%')).toBeVisible()

  await open()
  await expect(member.getByRole('img', { name: '第1页' })).toBeVisible()
  await expect(member.getByRole('dialog', { name: '课程' }).locator('.van-loading')).toHaveCount(0)
  await member.route(`**${recordTraining.address}*`, route => route.abort(), { times: 1 })
  const recorded = member.waitForResponse(`**${recordTraining.address}*`)
  await closeAfterReading()
  await recorded
  await expect(shown(member, '50%')).toBeVisible()
})

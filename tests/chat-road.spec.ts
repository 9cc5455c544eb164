import { expect, test } from './world'

test('a signed-in person is reachable', async ({ openAs, backend }) => {
  const phone = await openAs('顾明远')
  await expect.poll(() => backend.api.hub.isOnline(1)).toBe(true)
  await phone.reload()
  await expect.poll(() => backend.api.hub.isOnline(1)).toBe(true)
})

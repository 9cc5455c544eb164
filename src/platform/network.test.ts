import { afterEach, expect, test, vi } from 'vitest'
import { sendRequest } from './network'

afterEach(() => vi.unstubAllGlobals())

test('the query of a GET leaves out missing values and keeps empty ones', async () => {
  vi.stubGlobal('fetch', async (url: string) => new Response(url))
  const data = { contractId: undefined, entId: null, count: 0, name: '', isOn: false }
  expect(await sendRequest({ url: '/find', data })).toBe('/find?count=0&name=&isOn=false')
})

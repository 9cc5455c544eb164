import { existsSync } from 'node:fs'
import type { Request } from '@playwright/test'
import { pages, type PagePath } from '../src/pages'
import { Spaces } from '../backend/spaces/spaces'
import { expect, test } from './world'

/** What pages are opened with, whichever they need. */
function sampleQuery(backend: { api: ConstructorParameters<typeof Spaces>[0] }) {
  const spaces = new Spaces(backend.api)
  const space = spaces.spaces.find(({ name }) => name === '临港储能电站二期建设')!
  const node = spaces.homeOf(1, space.id)!.nodeId
  return {
    id: 2,
    userId: 2,
    spaceId: space.id,
    opeId: node,
    spaceType: 1,
    rootOpeId: node,
    isFrom: 1,
    chatIdx: 0,
    scene: 5,
    bizType: 2000,
    type: 1,
    title: '标题',
    pageCode: 'XXTZ',
    source: '1',
    content: '13800000003',
    did: spaces.users.get(3)!.did,
    groupId: 0,
    industryIdSet: `[${space.industryId}]`,
  }
}

/** The road into the app moves on by itself, and this one hands over to the phone. */
const passing: PagePath[] = ['pages/login/guide-page/first-page']

test('every page opens with something on it and without an error', async ({ backend, openAs }) => {
  test.slow()
  const query = sampleQuery(backend)
  const phone = await openAs('顾明远')
  await expect(phone.getByText('首页').or(phone.getByLabel('首页')).first()).toBeAttached()
  const space = { id: query.spaceId, opeId: query.opeId, spaceType: 1, rootOpeId: query.opeId }
  await phone.evaluate(record => localStorage.setItem('current-space-data', JSON.stringify(JSON.stringify(record))), space)

  const errors: string[] = []
  let path = ''
  phone.on('console', message => message.type() === 'error' && errors.push(`${path}: ${message.text()}`))
  phone.on('pageerror', error => errors.push(`${path}: ${error.message}`))
  const calls = new Set<Request>()
  phone.on('request', request => request.resourceType() === 'fetch' && calls.add(request))
  phone.on('requestfinished', request => calls.delete(request))
  phone.on('requestfailed', request => calls.delete(request))
  const text = new URLSearchParams(Object.entries(query).map(([name, value]) => [name, String(value)])).toString()

  for (path of Object.keys(pages)) {
    if (!existsSync(`src/${path}.vue`) || passing.includes(path as PagePath)) continue
    await phone.evaluate((hash) => { location.hash = hash }, `/${path}?${text}`)
    // An address that was typed has no place in the history until its page stands.
    await phone.waitForFunction(() => history.state)
    await expect(async () => {
      const content = await phone.locator('.page').last().evaluate(async (page) => {
        // An answer may lead to the next call.
        await new Promise(resolve => setTimeout(resolve, 50))
        return page.textContent!.trim().length + page.querySelectorAll('img, video, iframe').length
      })
      expect([calls.size, content > 0]).toEqual([0, true])
    }, path).toPass({ intervals: [0], timeout: 10_000 })
    // Whoever was led to the sign-in page sees nothing more of the others.
    expect(await phone.evaluate(() => !!localStorage.getItem('loginInfo')), path).toBe(true)
  }
  expect(errors).toEqual([])
})

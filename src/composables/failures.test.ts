import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp, effectScope, onMounted, watch } from 'vue'
import { ifUnanswered, keepTrying } from '@/common/catchingUp'
import { tellUncaught } from '@/common/failures'
import { removeLoginInfo, setLoginInfo, type LoginInfo } from '@/common/login'
import { $http } from '@/common/request'
import { toast } from '@/platform/feedback'
import { createPageRecord, goBack, pageKey, pageStack, renewTopPage, showPage } from '@/platform/navigation'
import PageFrame from '@/page-frame.vue'
import { useAction } from './useAction'
import { useRecord } from './useRecord'

const REFUSAL = '已被他人处理'
const refuse = (code = 5000) => async () => Response.json({ code, message: REFUSAL })
const lose = () => Promise.reject(new TypeError('连接中断'))
const accept = async () => Response.json({ code: 1000 })
const call = () => $http({ url: '/call' })

const pages = [1, 2].map(() => createPageRecord('pages/home/index', {}, {}))
const app = createApp({}).provide(pageKey, pages[1]!)
tellUncaught(app)
/** Every toast since the test began: a second one would cover the first. */
let seen: (string | undefined)[]
watch(toast, shown => shown && seen.push(shown.text), { flush: 'sync' })

const setUp = <Made>(make: () => Made): Made => app.runWithContext(() => effectScope().run(make))!
const tap = (run: () => unknown) => setUp(() => useAction(run)).run()
const load = (run: () => Promise<unknown>) => setUp(() => useRecord(run)).reload()
// Where a tap is refused, the loads of its page are often refused as well.
for (const page of pages) page.hooks.show.add(isRenewal => isRenewal && load(call))

beforeEach(() => {
  setLoginInfo({ accessToken: 'token', refreshToken: 'refresh', id: 1 } as LoginInfo)
  pageStack.splice(0, pageStack.length, ...pages)
  showPage(pages[1]!)
  seen = []
})
afterEach(() => vi.unstubAllGlobals())

const leaveBetween = async () => {
  await call().catch(() => {})
  goBack()
  return call()
}

const look = () => call().catch(ifUnanswered(() => keepTrying(call, () => false)))

/** Opens a page that loads without a thought of failure. */
function openCareless() {
  const page = createPageRecord('pages/home/index', {}, { setup: () => onMounted(call), render: () => null })
  mount(PageFrame, { props: { page, settings: {} }, global: { config: { errorHandler: app.config.errorHandler } } })
}

test.each<[string, () => Promise<Response>, () => unknown, string[], faults?: number]>([
  ['a refused tap', refuse(), () => tap(call), [REFUSAL]],
  ['a refused tap of somebody who has gone on', refuse(), () => tap(leaveBetween), [REFUSAL]],
  ['a tap whose answer is lost', lose, () => tap(call), ['网络异常，请稍后重试']],
  ['a tap whose call never arrived, so that a look at its outcome is refused', vi.fn(refuse()).mockImplementationOnce(lose), () => tap(look), ['网络异常，请稍后重试']],
  ['a tap that meets a fault of the program', accept, () => tap(() => (undefined as never)['field']), ['应用出错了，请稍后重试'], 1],
  ['a refused load', refuse(), () => load(call), [REFUSAL]],
  ['a refused load of a page that the user has left', refuse(), () => load(leaveBetween), []],
  ['a load whose answer is lost, which the page shows itself', lose, () => load(call), []],
  ['a refused load that the app has begun', refuse(), renewTopPage, []],
  ['a refused load that is repeated', refuse(), () => keepTrying(call, () => false), [REFUSAL]],
  ['a refusal without a toast', refuse(1412), () => tap(call), []],
  ['a call after the sign-out', refuse(400), () => [removeLoginInfo(), tap(call)][1], []],
  ['a refusal that a page has not caught', refuse(), openCareless, [REFUSAL]],
  ['a refusal that nobody has caught', refuse(), () => call().catch(reason => dispatchEvent(Object.assign(new Event('unhandledrejection'), { reason }))), [REFUSAL]],
])('%s', async (_, answer, start, expected, faults = 0) => {
  vi.stubGlobal('fetch', answer)
  vi.spyOn(console, 'log').mockImplementation(() => {})
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  await start()
  await new Promise(resolve => setTimeout(resolve, 10))
  expect(seen).toEqual(expected)
  expect(log.mock.calls.map(([word]) => word)).toEqual(Array.from({ length: faults }, () => '程序错误'))
  log.mockRestore()
})

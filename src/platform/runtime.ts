import { showToast } from './feedback'
import { hideTopPage, showTopPage } from './navigation'
import { isPhone, isSystemNamed, systemName } from './system'

/** The native functions, which a browser never loads. */
const phone = isPhone ? import('./phone') : undefined

/** Resolves when the app may start: on a phone its kept records and the link that opened it must be there first. */
export async function startRuntime(): Promise<void> {
  // Safari has the back swipe built in, but an app's web view on an iPhone doesn't.
  if (systemName === 'ios' && isSystemNamed) void import('./edgeSwipe')
  await (await phone)?.startPhone(openWithLink)
}

let launchArgument = new URLSearchParams(location.search).get('launch') ?? ''

/** The text with which the app was opened or called back: a link of its URL scheme. In a browser `?launch=` before the `#`. */
export const getLaunchArgument = (): string => launchArgument

/** Counts the open scanners and file choosers. While one covers the app, that doesn't count as leaving it. */
let covered = 0
export async function withoutLeaving<Result>(run: () => Promise<Result>): Promise<Result> {
  covered++
  try {
    return await run()
  }
  finally {
    // The app returns to the front a moment after the chooser has answered.
    setTimeout(() => { covered-- }, 500)
  }
}

let handleShow = () => {}
/** A link was tapped in another app, and ours isn't in front yet. */
let isCalled = false

/** Reports when the app returns to the front or leaves it. The app's callback runs before the visible page's hooks. */
export function watchVisibility(onShow: () => void, onHide: () => void): void {
  handleShow = onShow
  document.addEventListener('visibilitychange', () => {
    // A link must be followed even if the user comes back to an open scanner.
    if (covered && !isCalled) return
    isCalled = false
    const isVisible = document.visibilityState === 'visible'
    // A launch link counts for one visit only, since the next visit may come from the home screen.
    if (isPhone && !isVisible) launchArgument = ''
    if (isVisible) {
      onShow()
      showTopPage()
    }
    else {
      onHide()
      hideTopPage()
    }
  })
}

/** Handles a link that calls the running app. Phones differ in whether the app is already in front by then. */
function openWithLink(link: string): void {
  launchArgument = link
  if (document.visibilityState === 'visible') handleShow()
  else isCalled = true
}

/** Another app, which opens the addresses of its own schemes. */
export interface OutsideApp { name: string, schemes: string[] }

/** Opens a web address, or one of the given app's, outside our own. It answers false for any other address. */
export function openOutside(url: string, app?: OutsideApp, opened?: Window | null): boolean {
  const isOf = (schemes: string[]) => schemes.some(scheme => url.toLowerCase().startsWith(`${scheme}://`))
  const isForApp = !!app && isOf(app.schemes)
  const isAllowed = isForApp || isOf(['http', 'https'])
  if (!isAllowed) console.error('at platform/runtime: 无法打开的地址')
  else if (isPhone && isForApp) void openWithApp(url, app)
  // A package hands every address that isn't its own to the system. An iPhone would open a window only as part of a tap.
  else if (isPhone) location.href = url
  else if (opened) opened.location.href = url
  else window.open(url, '_blank', 'noopener')
  return isAllowed
}

async function openWithApp(url: string, { name }: OutsideApp) {
  if (!await (await phone!).openWithApp(url)) showToast(`请安装${name}`)
}

/** The same for an address that a tap must ask for first. A browser's window opens with the tap and waits, since Safari opens none later. */
export async function openAnswerOutside(answer: Promise<string>, app?: OutsideApp): Promise<boolean> {
  const opened = isPhone ? null : window.open('', '_blank')
  try {
    if (opened) {
      opened.opener = null
      opened.document.title = '请稍候'
    }
    const isOpened = openOutside(await answer, app, opened)
    if (!isOpened) opened?.close()
    return isOpened
  }
  catch (error) {
    opened?.close()
    throw error
  }
}

export function callPhone(number: string): void {
  location.href = `tel:${encodeURIComponent(number)}`
}

export function quitApp(): void {
  void phone?.then(({ exit }) => exit())
  window.close()
  // Neither iOS nor a browser lets an app quit. So it is emptied, and restarts when it is opened again.
  document.body.replaceChildren()
  document.addEventListener('visibilitychange', () => location.reload(), { once: true })
}

export function closeSplash(): void {
  void phone?.then(({ hideSplash }) => hideSplash())
}

export function setAppBadge(count: number): void {
  const change = phone?.then(({ setBadge }) => setBadge(count)) ?? navigator.setAppBadge?.(count)
  void change?.catch(() => {})
}

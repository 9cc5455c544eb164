import { hideTopPage, showTopPage } from './navigation'
import { isPhone, isSystemNamed, systemName } from './system'

/** What only the phone's package can do. A browser never loads it. */
const phone = isPhone ? import('./phone') : undefined

/** Resolves when the app may start: on a phone its kept records and the link that opened it must be there first. */
export async function startRuntime(): Promise<void> {
  // Safari brings this gesture along; the app's own window on an iPhone doesn't.
  if (systemName === 'ios' && isSystemNamed) void import('./edgeSwipe')
  await (await phone)?.startPhone(openWithLink)
}

let launchArgument = new URLSearchParams(location.search).get('launch') ?? ''

/** The text with which the app was opened or called back: a link of its URL scheme. In a browser `?launch=` before the `#`. */
export const getLaunchArgument = (): string => launchArgument

/** Scanners and choosers cover the app for a moment; that isn't leaving it. */
let covered = 0
export async function withoutLeaving<Result>(run: () => Promise<Result>): Promise<Result> {
  covered++
  try {
    return await run()
  }
  finally {
    // The app comes back in front a moment after the answer.
    setTimeout(() => { covered-- }, 500)
  }
}

let handleShow = () => {}

/** The app comes back in front, or leaves it; the visible page notices after the app. */
export function watchVisibility(onShow: () => void, onHide: () => void): void {
  handleShow = onShow
  document.addEventListener('visibilitychange', () => {
    if (covered) return
    const isVisible = document.visibilityState === 'visible'
    // A phone's link stands for one visit; the next one may come from the home screen.
    if (isPhone && !isVisible) launchArgument = ''
    ;(isVisible ? onShow : onHide)()
    ;(isVisible ? showTopPage : hideTopPage)()
  })
}

/** A link calls the app. Phones differ in whether the app is in front by then. */
function openWithLink(link: string): void {
  launchArgument = link
  if (document.visibilityState === 'visible') handleShow()
}

/** Opens an address outside the app; only web addresses. */
export function openOutside(url: string): void {
  if (/^https?:\/\//i.test(url)) window.open(url, '_blank', 'noopener')
  else console.error('at platform/runtime: 无法打开的地址')
}

export function callPhone(number: string): void {
  location.href = `tel:${encodeURIComponent(number)}`
}

export function quitApp(): void {
  void phone?.then(({ exit }) => exit())
  window.close()
  // Neither iOS nor a browser lets the app end itself. It stands empty, and begins anew when it is opened again.
  document.body.replaceChildren()
  document.addEventListener('visibilitychange', () => location.reload(), { once: true })
}

export function closeSplash(): void {
  void phone?.then(({ hideSplash }) => hideSplash())
}

export function setAppBadge(count: number): void {
  const isSet = phone?.then(({ setBadge }) => setBadge(count)) ?? navigator.setAppBadge?.(count)
  void isSet?.catch(() => {})
}

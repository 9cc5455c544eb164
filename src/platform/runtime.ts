import { hideTopPage, showTopPage } from './navigation'

/** The text with which the app was opened or called back: a link of its URL scheme. In a browser `?launch=` before the `#`. */
export const getLaunchArgument = (): string => new URLSearchParams(location.search).get('launch') ?? ''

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

/** The app comes back in front, or leaves it; the visible page notices after the app. */
export function watchVisibility(handleShow: () => void, handleHide: () => void): void {
  document.addEventListener('visibilitychange', () => {
    if (covered) return
    const isVisible = document.visibilityState === 'visible'
    ;(isVisible ? handleShow : handleHide)()
    ;(isVisible ? showTopPage : hideTopPage)()
  })
}

/** Opens an address outside the app; only web addresses. */
export function openOutside(url: string): void {
  if (/^https?:\/\//i.test(url)) window.open(url, '_blank', 'noopener')
  else console.error('at platform/runtime: 无法打开的地址')
}

export function quitApp(): void {
  window.close()
}

export function closeSplash(): void {}

export function setAppBadge(count: number): void {
  void navigator.setAppBadge?.(count).catch(() => {})
}

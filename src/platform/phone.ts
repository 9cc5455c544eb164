/** The native side of the app. `runtime` loads this module only on a phone. */
import { App } from '@capacitor/app'
import { Preferences } from '@capacitor/preferences'
import { SplashScreen } from '@capacitor/splash-screen'
import { Badge } from '@capawesome/capacitor-badge'
import { handleBackKey } from './navigation'
import { keepRecordsIn } from './storage'

/** A universal link names the same path under the platform's domain as a link of the app's own scheme. */
const toAppLink = (url: string) => url.replace(/^https:\/\/[^/]+\//, 'woyuan://')

export async function startPhone(openWithLink: (link: string) => void): Promise<void> {
  await keepRecordsIn(Preferences)
  await App.addListener('appUrlOpen', ({ url }) => openWithLink(toAppLink(url)))
  const launch = await App.getLaunchUrl()
  if (launch) openWithLink(toAppLink(launch.url))
  await App.addListener('backButton', () => { if (handleBackKey()) exit() })
}

export const exit = (): void => void App.exitApp()
export const hideSplash = (): Promise<void> => SplashScreen.hide()
export const setBadge = (count: number): Promise<void> => Badge.set({ count })

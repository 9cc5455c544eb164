/** The native side of the app. `runtime` loads this module only on a phone. */
import { App } from '@capacitor/app'
import { Preferences } from '@capacitor/preferences'
import { SplashScreen } from '@capacitor/splash-screen'
import { Badge } from '@capawesome/capacitor-badge'
import { handleBackKey } from './navigation'
import { keepRecordsIn } from './storage'

export async function startPhone(openWithLink: (link: string) => void): Promise<void> {
  await keepRecordsIn(Preferences)
  await App.addListener('appUrlOpen', ({ url }) => openWithLink(url))
  const launch = await App.getLaunchUrl()
  if (launch) openWithLink(launch.url)
  await App.addListener('backButton', () => { if (handleBackKey()) exit() })
}

export const exit = (): void => void App.exitApp()
export const hideSplash = (): Promise<void> => SplashScreen.hide()
export const setBadge = (count: number): Promise<void> => Badge.set({ count })

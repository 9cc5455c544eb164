/** The native side of the app. `runtime` loads this module only on a phone. */
import { App } from '@capacitor/app'
import { AppLauncher } from '@capacitor/app-launcher'
import { Preferences } from '@capacitor/preferences'
import { SplashScreen } from '@capacitor/splash-screen'
import { Badge } from '@capawesome/capacitor-badge'
import { AndroidSettings, NativeSettings } from 'capacitor-native-settings'
import { handleBackKey } from './navigation'
import { keepRecordsIn } from './storage'
import { systemName } from './system'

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

/** Hands an address to the app that it belongs to. False if the phone has none for it. */
export const openWithApp = async (url: string): Promise<boolean> => (await AppLauncher.openUrl({ url })).completed

/** The system's page for this app's permissions. The iOS package comes without the plugin, which names addresses that Apple allows no app. */
export const openSettings = (): unknown => systemName === 'ios'
  ? openWithApp('app-settings:')
  : NativeSettings.openAndroid({ option: AndroidSettings.ApplicationDetails })

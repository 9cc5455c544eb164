import { createApp } from 'vue'
import { launch } from './app/launch'
import { hasOpenedLink } from './app/launchLinks'
import { appConfig } from './common/config'
import { tellUncaught } from './common/failures'
import { isSignedIn } from './common/login'
import PageStack from './page-stack.vue'
import FirstPage from './pages/login/guide-page/first-page.vue'
import SignIn from './pages/login/login.vue'
import './platform/doubleTap'
import './platform/keyboard'
import { startHistory } from './platform/history'
import { openAddress, startNavigation, topPage } from './platform/navigation'
import { closeSplash, quitApp, startRuntime } from './platform/runtime'
import { isSystemNamed, systemName } from './platform/system'
import { getStorage } from './platform/storage'
import './styles/first.css'

const root = createApp(PageStack)
tellUncaught(root)

// The pages that most people see first come with the app itself.
startNavigation({
  'pages/login/guide-page/first-page': async () => ({ default: FirstPage }),
  'pages/login/guide-page/guide-page': () => import('./pages/login/guide-page/guide-page.vue'),
  'pages/login/login': async () => ({ default: SignIn }),
}, async () => (await import('./laterPages')).listLaterPages(root))
startHistory()
if (appConfig.IS_SHOW_HF || getStorage('HFDebugger')) void import('./platform/debugConsole').then(({ startDebugConsole }) => startDebugConsole())
if (!('ontouchstart' in window)) void import('./platform/mouse')
// On a system that is too old, index.html has put a request for an update in the app's place.
if (document.getElementById('app')) void start()

/** The scanner is loaded on demand, since few starts need it. */
const startScan = async () => (await import('./utils/scan')).scanWithNetworkCheck()

async function start() {
  root.mount('#app')
  await startRuntime()
  // On Android the user must consent before the app runs; on iOS the guide page asks.
  if (systemName === 'android' && isSystemNamed) {
    const { askConsent } = await import('./consent')
    if (!await askConsent()) return quitApp()
  }
  // The later pages are fetched side by side with the signed-in state. A failure is told when a page is opened.
  if (isSignedIn()) import('./laterPages').catch(() => {})
  await launch(startScan)
  // The entry page is there to be seen while another page loads. The sign-in page comes with the app, and appears sooner alone.
  const isSignInFirst = !isSignedIn() && getStorage('isNoFirstLogin') === true
  const isLinkOpen = await hasOpenedLink()
  // A login that has ended meanwhile has led to the sign-in page, and the user may be typing there.
  if (!isLinkOpen && topPage()?.path !== 'pages/login/login') await openAddress(isSignInFirst ? 'pages/login/login' : undefined)
  closeSplash()
}

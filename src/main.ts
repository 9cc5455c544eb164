import { createApp, type Component } from 'vue'
import { app } from './app/app'
import { hasOpenedLink } from './app/launchLinks'
import { appConfig } from './common/config'
import PageStack from './page-stack.vue'
import SignIn from './pages/login/login.vue'
import './platform/keyboard'
import { openAddress, startNavigation } from './platform/navigation'
import { closeSplash, quitApp, startRuntime } from './platform/runtime'
import { isSystemNamed, systemName } from './platform/system'
import { getStorage } from './platform/storage'
import { pinia } from './store/pinia'
import './theme.css'

const root = createApp(PageStack).use(pinia)

const loaders = import.meta.glob<{ default: Component }>(['./pages/**/*.vue', '!./pages/**/parts/**', '!./pages/login/login.vue'])
/** Pages past the sign-in find the app's services by name; the way there doesn't wait for them. */
const withServices = (load: () => Promise<{ default: Component }>) => async () => {
  const [page, { publishServices }] = await Promise.all([load(), import('./services')])
  publishServices(root)
  return page
}
const pages = Object.fromEntries(Object.entries(loaders).map(([file, load]) =>
  [file.slice(2, -4), file.startsWith('./pages/login/') ? load : withServices(load)]))

// The first page that most people see comes with the app itself.
startNavigation({ ...pages, 'pages/login/login': async () => ({ default: SignIn }) })
if (appConfig.IS_SHOW_HF || getStorage('HFDebugger')) void import('eruda').then(({ default: eruda }) => eruda.init())
if (!('ontouchstart' in window)) void import('./platform/mouse')
root.mount('#app')
void start()

async function start() {
  await startRuntime()
  // Android's users agree before the app runs; on iOS the guide asks.
  if (systemName === 'android' && isSystemNamed && !await (await import('./consent')).askConsent()) return quitApp()
  app.onLaunch()
  if (!await hasOpenedLink()) await openAddress()
  closeSplash()
}

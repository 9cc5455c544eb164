import { privacyPrompt } from '../app.json'
import { appConfig } from './common/config'
import PrivacyPrompt from './components/kit/privacy-prompt.vue'
import { entryPage } from './pages'
import { preloadPage } from './platform/navigation'
import { closeSplash, openOutside } from './platform/runtime'
import { getStorage, setStorage } from './platform/storage'
import { openView } from './platform/view'

const key = 'privacyPrompt'

/** Asks for the privacy consent, once for each version of its text. Resolves with false if the user refuses. */
export async function askConsent(): Promise<boolean> {
  if (getStorage(key) === privacyPrompt.version) return true
  // The prompt is shown over the picture of the app's first page.
  document.body.style.background = 'url(/static/login/first-img.png) center / cover'
  const { closed } = openView<boolean>(PrivacyPrompt, { onRead: () => openOutside(`${appConfig.H5_URL}agreement-list`) })
  closeSplash()
  preloadPage(entryPage)
  preloadPage('pages/login/guide-page/guide-page')
  const isAgreed = await closed
  if (isAgreed) setStorage(key, privacyPrompt.version)
  return !!isAgreed
}

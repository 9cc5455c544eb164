import { h } from 'vue'
import { privacyPrompt } from '../app.json'
import { appConfig } from './common/config'
import PrivacyPrompt from './components/privacy-prompt/privacy-prompt.vue'
import { entryPage } from './pages'
import { preloadPage } from './platform/navigation'
import { closeSplash, openOutside } from './platform/runtime'
import { getStorage, setStorage } from './platform/storage'
import { openView } from './platform/view'

const key = 'privacyPrompt'

/** The question stands over the picture with which the app then opens. */
const FirstStart = (props: object) => [
  h('img', { class: 'fixed size-full object-cover', src: '/static/login/first-img.png', alt: '' }),
  h(PrivacyPrompt, { ...props, onRead: () => openOutside(`${appConfig.H5_URL}agreement-list`) }),
]

/** Asks once for each version of the text. False: refused. */
export async function askConsent(): Promise<boolean> {
  if (getStorage(key) === privacyPrompt.version) return true
  const { closed } = openView<boolean>(FirstStart)
  closeSplash()
  preloadPage(entryPage)
  preloadPage('pages/login/guide-page/guide-page')
  const isAgreed = await closed
  if (isAgreed) setStorage(key, privacyPrompt.version)
  return !!isAgreed
}

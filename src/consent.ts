import { privacyPrompt } from '../app.json'
import { appConfig } from './common/config'
import PrivacyPrompt from './components/privacy-prompt/privacy-prompt.vue'
import { openOutside } from './platform/runtime'
import { getStorage, setStorage } from './platform/storage'
import { openView } from './platform/view'

const key = 'privacyPrompt'

/** Asks once for each version of the text. False: refused. */
export async function askConsent(): Promise<boolean> {
  if (getStorage(key) === privacyPrompt.version) return true
  const isAgreed = await openView<boolean>(PrivacyPrompt, { onRead: () => openOutside(`${appConfig.H5_URL}agreement-list`) }).closed
  if (isAgreed) setStorage(key, privacyPrompt.version)
  return !!isAgreed
}

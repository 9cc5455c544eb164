import { isSignedIn } from '@/common/login'
import type { PagePath } from '@/pages'
import { openLink, readLink, topPage } from '@/platform/navigation'
import { getLaunchArgument } from '@/platform/runtime'
import { getStorage, removeStorage, setStorage } from '@/platform/storage'

declare module '@/platform/storage' {
  interface StoredValues {
    /** The launch link that was followed last. */
    timestampShare: string
    /** A launch link that waits for the sign-in. */
    redirectUrl: string
  }
}

/** The pages that a link from outside the app may open. */
const linkedPages: PagePath[] = [
  'pages/qrcode-page/qrcode-page',
  'pages/did-business-card/did-person-card',
  'pages/common/kz-user-info',
  'pages/circle/circle-home/index',
  'pages/leilan/pro-list/improve-pro-info-detail',
  'pages/leilan/economy/economyDetail',
  'pages/leilan/trading-opportunities/opportunities-details',
]

function isLinkedPage(link: string): boolean {
  const target = readLink(link)
  return !!target && linkedPages.includes(target.path)
}

const readTimestamp = (argument: string) => argument.split('timestamp=')[1]

let openedLink = ''
let linkedPage: ReturnType<typeof openLink> | undefined
/** The page that a link has opened at launch must not be closed by the entry page. */
export const hasOpenedLink = async (): Promise<boolean> => !!await linkedPage

/** Follows the link or the scan request with which the app was opened. Each link is followed only once. */
export function followLaunchArgument(startScan: () => void): void {
  const argument = getLaunchArgument()
  if (!argument) return
  if (argument.includes('startapp/scan')) startScan()
  if (readTimestamp(argument) === readTimestamp(String(getStorage('timestampShare')))) return
  const link = `/${argument.split('//')[1]}`
  if (!isLinkedPage(link)) return
  // A sign-in that is just ending would replace the link's page by the home page.
  if (isSignedIn() && topPage()?.path !== 'pages/login/login') {
    setStorage('timestampShare', argument)
    openedLink = link
    linkedPage = openLink(link, 'relaunch')
  }
  else {
    setStorage('redirectUrl', link)
  }
}

/** The login is over and the user stands before a link's page, if that has opened at all. It is opened again after the sign-in. */
export function keepOpenedLink(): void {
  const page = topPage()
  if (openedLink && (!page || page.path === readLink(openedLink)?.path)) setStorage('redirectUrl', openedLink)
}

/** Opens the page whose link arrived before the sign-in, and marks that link as followed. */
export function followKeptLink(): void {
  const link = getStorage('redirectUrl')
  if (!link) return
  removeStorage('redirectUrl')
  if (!isLinkedPage(link)) return
  setStorage('timestampShare', `woyuan:/${link}`)
  void openLink(link)
}

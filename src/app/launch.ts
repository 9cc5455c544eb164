import { getLoginInfo, isSignedIn } from '@/common/login'
import { onLoginRefused } from '@/common/request'
import { closeSplash, watchVisibility } from '@/platform/runtime'
import { followLaunchArgument } from './launchLinks'

/** The signed-in state brings the socket and the stores with it, and the sign-in page appears sooner without them. */
const loadApp = async () => (await import('./app')).app

async function handleHide() {
  if (getLoginInfo()) (await loadApp()).onHide()
}

/** What every start does before the first page opens. */
export async function launch(startScan: () => void): Promise<void> {
  // A login that still waits for its invitation code can be refused before the signed-in state is loaded.
  onLoginRefused(async () => (await loadApp()).end())
  const app = isSignedIn() ? await loadApp() : undefined
  const followLink = () => followLaunchArgument(startScan)
  followLink()
  setTimeout(closeSplash, 1000)
  watchVisibility(followLink, handleHide)
  app?.onLaunch()
}

import { app } from '@/app/app'
import { logFault } from '@/common/failures'

/** Ends the signed-in state on the user's own wish. The push id goes first, while the login that it belongs to is still stored. */
export function leaveAccount(): void {
  app.removeCid().catch(logFault)
  app.exit()
}

import { app } from '@/app/app'
import { isUnanswered } from '@/common/answers'
import { logFault } from '@/common/failures'
import { showToast } from '@/platform/feedback'

/** Ends the signed-in state on the user's own wish. The push id goes first, while the login that it belongs to is still stored. */
export function leaveAccount(): void {
  app.removeCid().catch(logFault)
  app.exit()
}

/**
 * Takes a step with which the back end ends the login, and then leaves the account. The app can learn of the end before the step's answer,
 * or without it. Resolves with false if the back end has not taken the step.
 */
export async function leaveBy(step: () => Promise<boolean>, farewell = ''): Promise<boolean> {
  app.farewell = farewell
  try {
    const isTaken = await step()
    if (!isTaken) app.farewell = undefined
    else {
      if (farewell) showToast(farewell)
      leaveAccount()
    }
    return isTaken
  }
  catch (reason) {
    // The reconnection asks for the user, which tells whether the login has ended.
    if (isUnanswered(reason)) void app.reconnectWs()
    else app.farewell = undefined
    throw reason
  }
}

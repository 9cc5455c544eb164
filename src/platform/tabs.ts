/** In a browser the app may run in several tabs, which share one storage. */

/** Runs a task once no other tab runs a task of that name. */
export async function oneTabAtATime<Result>(name: string, task: () => Promise<Result>): Promise<Result> {
  let hasStarted = false
  try {
    return await navigator.locks.request(name, () => {
      hasStarted = true
      return task()
    })
  }
  catch (reason) {
    if (hasStarted) throw reason
    // There are no locks on a plain http address, or where the storage is blocked.
    return task()
  }
}

const storageDelay = 300

/** What one tab stores reaches the others a moment later, which may be after its lock is free. This waits for that moment. */
export async function catchUpWithOtherTabs(): Promise<void> {
  if (navigator.locks) await new Promise(resolve => setTimeout(resolve, storageDelay))
}

export const whenStoredElsewhere = (run: () => void): void => addEventListener('storage', run)

import { userStore } from './userStore'

/** Resets a store at sign-out, so that the next user doesn't see the previous one's data. */
export function resetAtLogout(store: { $reset: () => void }): void {
  userStore.$onAction(({ name }) => { if (name === 'clear') store.$reset() })
}

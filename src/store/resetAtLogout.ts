import { userStore } from './userStore'

/** What one user has opened must not wait for the next one. */
export function resetAtLogout(store: { $reset: () => void }): void {
  userStore.$onAction(({ name }) => { if (name === 'clear') store.$reset() })
}

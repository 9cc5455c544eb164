/** App-wide named events: every listener is called at once, in the order of listening. Nothing is kept for later listeners. */
import { onScopeDispose } from 'vue'

export interface AppEvents {
  refreshIndustryList: void
  refreshSpaceList: void
  /** The socket has logged in, at the start or after a dropped connection. */
  SOCKET_SIGNED_IN: void
}

const listeners = new Set<{ name: string, hear: (data: never) => void }>()

export function sendEvent<Name extends keyof AppEvents>(name: Name, ...[data]: AppEvents[Name] extends void ? [] : [AppEvents[Name]]): void {
  for (const listener of [...listeners]) if (listener.name === name) listener.hear(data as never)
}

/** Returns the function that ends the listening. */
export function listen<Name extends keyof AppEvents>(name: Name, hear: (data: AppEvents[Name]) => void): () => void {
  const listener = { name, hear }
  listeners.add(listener)
  return () => listeners.delete(listener)
}

/** Listens as long as the component lives. */
export function useEvent<Name extends keyof AppEvents>(name: Name, hear: (data: AppEvents[Name]) => void): void {
  onScopeDispose(listen(name, hear))
}

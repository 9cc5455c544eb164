/** App-wide named events: every listener is called at once, in the order of listening. Nothing is kept for later listeners. */
import { onScopeDispose } from 'vue'

export interface AppEvents {
  refreshIndustryList: void
  refreshSpaceList: void
}

type Listener = (data: any) => void
const listeners = new Map<string, Listener[]>()

export function sendEvent<Name extends keyof AppEvents>(name: Name, ...[data]: AppEvents[Name] extends void ? [] : [AppEvents[Name]]): void {
  for (const listener of listeners.get(name) ?? []) listener(data)
}

/** Returns the function that ends just this listening. */
export function listen<Name extends keyof AppEvents>(name: Name, listener: (data: AppEvents[Name]) => void): () => void {
  listeners.set(name, [...listeners.get(name) ?? [], listener])
  return () => {
    const left = [...listeners.get(name) ?? []]
    const index = left.lastIndexOf(listener)
    if (index >= 0) left.splice(index, 1)
    listeners.set(name, left)
  }
}

/** Listens as long as the component lives. */
export function useEvent<Name extends keyof AppEvents>(name: Name, listener: (data: AppEvents[Name]) => void): void {
  onScopeDispose(listen(name, listener))
}

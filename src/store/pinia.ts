import { createPinia } from 'pinia'

/** Stores are created at import with this instance, so that every module gets the same store. */
export const pinia = createPinia()

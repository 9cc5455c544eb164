import { createPinia } from 'pinia'

/** Each store is made once with it, so that every module that imports a store holds the same one. */
export const pinia = createPinia()

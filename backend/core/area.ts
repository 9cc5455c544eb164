import type { Api } from './api.ts'

/** One folder of the back end, by what runs at every start: it answers calls, listens to events, and sets up deadlines and stand-ins. */
export type Area = ((api: Api) => void)[]

import type { Api } from './api.ts'

/** The named records of the demo world, by area. Each area adds its own; later areas and the tests build on them. */
export interface Demo {}

/** One folder of the back end. */
export interface Area {
  /** Each runs at every start: it answers calls, listens to events, and sets up deadlines and stand-ins. */
  starts: ((api: Api) => void)[]
  /** Fills a new world, through the same functions that a user's calls run. */
  seed?: (api: Api, demo: Demo) => void
}

import type { Area } from '../core/area.ts'
import { userCalls } from './userCalls.ts'
import { seedPeople } from './seed.ts'

declare module '../core/area.ts' {
  interface Demo { users: ReturnType<typeof seedPeople> }
}

export const users: Area = {
  starts: [userCalls],
  seed: (api, demo) => { demo.users = seedPeople(api) },
}

import type { Area } from '../core/area.ts'
import { accountCalls } from './accountCalls.ts'
import { codeStandIn } from './codes.ts'
import { faces } from './faces.ts'
import { loginCalls } from './loginCalls.ts'
import { profileCalls } from './profileCalls.ts'
import { registrationCalls } from './registrationCalls.ts'
import { settingsCalls } from './settingsCalls.ts'
import { seedPeople } from './seed.ts'

declare module '../core/area.ts' {
  interface Demo { users: ReturnType<typeof seedPeople> }
}

export const users: Area = {
  starts: [loginCalls, registrationCalls, profileCalls, accountCalls, settingsCalls, codeStandIn, faces],
  seed: (api, demo) => { demo.users = seedPeople(api) },
}

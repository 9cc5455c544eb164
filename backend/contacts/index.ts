import type { Area } from '../core/area.ts'
import { friendCalls } from './friendCalls.ts'
import { requestCalls } from './requestCalls.ts'
import { followCancellations } from './requests.ts'
import { seedContacts } from './seed.ts'

declare module '../core/area.ts' {
  interface Demo { contacts: ReturnType<typeof seedContacts> }
}

export const contacts: Area = {
  starts: [friendCalls, requestCalls, followCancellations],
  seed: (api, demo) => { demo.contacts = seedContacts(api, demo) },
}

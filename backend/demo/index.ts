/*
 * Builds the demo world by running one seeder per area in a fixed order. A seeder gets the api and
 * the half-filled `Demo`, writes its records to the world and returns those that others may need
 * by name, which are then stored under its area. Later seeders read them from there, so the order
 * of the calls is the order of dependence.
 */
import type { Api } from '../core/api.ts'
import { seedAuthentication } from './authentication.ts'
import { seedBusiness } from './business.ts'
import { seedChannels } from './channels.ts'
import { seedChats } from './chats.ts'
import { seedCircles } from './circles.ts'
import { seedContacts } from './contacts.ts'
import { seedContracts } from './contracts.ts'
import { seedDiscussions } from './discussions.ts'
import { seedEquity } from './equity.ts'
import { seedGovernance } from './governance.ts'
import { seedIndustry } from './industry.ts'
import { seedMemberChanges } from './members.ts'
import { seedMerchants } from './merchants.ts'
import { seedNotices } from './notices.ts'
import { seedPayments } from './payments.ts'
import { seedPlatform } from './platform.ts'
import { seedPositions } from './positions.ts'
import { seedRecruiting } from './recruiting.ts'
import { seedSettings } from './settings.ts'
import { seedSpaceInfo } from './spaceInfo.ts'
import { seedSpaces } from './spaces.ts'
import { seedTasks } from './tasks.ts'
import { seedPeople } from './users.ts'
import { seedRoleVotes } from './votes.ts'

/** The named records of the demo world, by area. */
export interface Demo {
  /**
   * The types follow the seeders' results, so a record that a seeder adds to its return value is
   * available to later ones without an edit here.
   */
  users: ReturnType<typeof seedPeople>
  chats: ReturnType<typeof seedChats>
  contacts: ReturnType<typeof seedContacts>
  platform: ReturnType<typeof seedPlatform>
  spaces: ReturnType<typeof seedSpaces>
  authentication: ReturnType<typeof seedAuthentication>
  spaceInfo: ReturnType<typeof seedSpaceInfo>
  equity: ReturnType<typeof seedEquity>
  merchants: ReturnType<typeof seedMerchants>
  positions: ReturnType<typeof seedPositions>
  contracts: ReturnType<typeof seedContracts>
  tasks: ReturnType<typeof seedTasks>
  payments: ReturnType<typeof seedPayments>
  settings: ReturnType<typeof seedSettings>
  votes: ReturnType<typeof seedRoleVotes>
  governance: ReturnType<typeof seedGovernance>
  discussions: ReturnType<typeof seedDiscussions>
  channels: ReturnType<typeof seedChannels>
  circles: ReturnType<typeof seedCircles>
  business: ReturnType<typeof seedBusiness>
  industry: ReturnType<typeof seedIndustry>
  recruiting: ReturnType<typeof seedRecruiting>
  notices: ReturnType<typeof seedNotices>
}

/** Fills a new world through the same functions that a user's calls run. Each part may build on the records of those above it. */
export function seedDemo(api: Api): Demo {
  // The cast hides that the object starts empty. A seeder that reads an area filled further down
  // gets undefined, and the compiler does not object.
  const demo = {} as Demo
  demo.users = seedPeople(api)
  demo.chats = seedChats(api, demo)
  demo.contacts = seedContacts(api, demo)
  demo.platform = seedPlatform(api, demo)
  demo.spaces = seedSpaces(api, demo)
  demo.authentication = seedAuthentication(api, demo)
  demo.spaceInfo = seedSpaceInfo(api, demo)
  // Needs the storage space, so it stays below `seedSpaces`.
  demo.equity = seedEquity(api, demo)
  demo.merchants = seedMerchants(api, demo)
  demo.positions = seedPositions(api, demo)
  // Reads `spaces`, `equity` and `positions`, and must stay below all three.
  demo.contracts = seedContracts(api, demo)
  demo.tasks = seedTasks(api, demo)
  demo.payments = seedPayments(api, demo)
  demo.settings = seedSettings(api, demo)
  demo.votes = seedRoleVotes(api, demo)
  // Returns nothing that is kept, so it has no field in `Demo`.
  seedMemberChanges(api, demo)
  demo.governance = seedGovernance(api, demo)
  demo.discussions = seedDiscussions(api, demo)
  demo.channels = seedChannels(api, demo)
  demo.circles = seedCircles(api, demo)
  demo.business = seedBusiness(api, demo)
  // Goes through `platform.industries` and looks publishers up in `users`.
  demo.industry = seedIndustry(api, demo)
  demo.recruiting = seedRecruiting(api, demo)
  // The demo people know the credentials that they begin with.
  for (const credential of api.world.table('credentials').all()) credential.isAnnounced = true
  // Comes after the loop above, which marks just the credentials that exist when it runs. A seeder
  // that creates credentials belongs before that loop.
  demo.notices = seedNotices(api, demo)
  return demo
}

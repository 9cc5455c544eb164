import { authentication } from './authentication/index.ts'
import { business } from './business/index.ts'
import { channels } from './channels/index.ts'
import { chats } from './chats/index.ts'
import { circles } from './circles/index.ts'
import { contacts } from './contacts/index.ts'
import { contracts } from './contracts/index.ts'
import type { Area } from './core/area.ts'
import { credentials } from './credentials/index.ts'
import { discussions } from './discussions/index.ts'
import { equity } from './equity/index.ts'
import { founding } from './founding/index.ts'
import { governance } from './governance/index.ts'
import { industry } from './industry/index.ts'
import { invitations } from './invitations/index.ts'
import { members } from './members/index.ts'
import { merchants } from './merchants/index.ts'
import { notices } from './notices/index.ts'
import { payments } from './payments/index.ts'
import { platform } from './platform/index.ts'
import { positions } from './positions/index.ts'
import { recruiting } from './recruiting/index.ts'
import { settings } from './settings/index.ts'
import { signing } from './signing/index.ts'
import { spaceInfo } from './spaceInfo/index.ts'
import { spaces } from './spaces/index.ts'
import { tasks } from './tasks/index.ts'
import { tools } from './tools/index.ts'
import { users } from './users/index.ts'
import { votes } from './votes/index.ts'
import { webConsole } from './webConsole/index.ts'

/**
 * The folders of the back end. Each builds only on `core` and on those above it. What it must learn from one below comes as an event,
 * or is registered as with `api.holds`. Listeners hear an event in this order.
 */
export const areas: Record<string, Area> = {
  /** People, their logins and their passwords. */
  users,
  /** What the platform itself offers: agreements, files, regions, releases and a way to complain. */
  platform,
  /** System messages, and to-dos with them. */
  notices,
  /** Friends, requests to become one, and the blacklist. */
  contacts,
  /** Groups, messages, and talks about something that somebody has published. */
  chats,
  /** Comments and likes for whatever bears some. It answers no calls itself. */
  comments: [],
  /** Spaces, their nodes and channels, and how people come in and leave. */
  spaces,
  /** The real names of people, and the licences of enterprises. */
  authentication,
  /** Contracts, their people, and the room in which they write together. */
  contracts,
  /** What somebody may do at a node, by his role and his contracts. */
  tools,
  /** The accounts of enterprises with the payment provider. */
  merchants,
  /** The equity of a project, and what its contracts have given away. */
  equity,
  /** What people can show of their memberships and positions. */
  credentials,
  /** Invitations into a contract. */
  invitations,
  /** Stages and tasks, of contracts and of task groups, and their acceptance. */
  tasks,
  /** Votes, and the changes of governors and members that they decide. */
  votes,
  /** Who is in a space, and the tool that changes it. */
  members,
  /** The rules by which positions are paid, and who holds them. */
  positions,
  /** What spaces show of themselves. */
  spaceInfo,
  /** New spaces, and the work units and lower organisations that haven't signed with the node above them yet. */
  founding,
  /** How a space is governed, and its charter. */
  settings,
  /** Circles with their posts, courses and warrants. */
  circles,
  /** A contract from its start over its modules and the parties' confirmation to the signature. */
  signing,
  /** The stand-in for the web console, in which alone a project contract is written and an industry contract is started. */
  webConsole,
  /** Pay orders from the application over approval and payment to the refund. */
  payments,
  /** Motions and opinions about how a space is governed. */
  governance,
  /** Discussions with their votes, scores, questions and forms. */
  discussions,
  /** What people do with the channels of their spaces. */
  channels,
  /** What a project shows of itself: its trading opportunities, its economy entity and its project information. */
  business,
  /** The feed, the leads and the albums of an industry. */
  industry,
  /** The invitations by which organisations and projects look for people and partners, and the contracts that replies open. */
  recruiting,
}

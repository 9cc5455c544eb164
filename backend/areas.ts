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
 * The folders of the back end. Each builds only on `core` and on those above it; what it must hear from below comes as an event or is registered,
 * as with `api.holds`. Listeners hear an event in this order.
 */
export const areas: Record<string, Area> = {
  users,
  platform,
  notices,
  contacts,
  chats,
  comments: [],
  spaces,
  authentication,
  contracts,
  tools,
  merchants,
  equity,
  credentials,
  invitations,
  tasks,
  votes,
  members,
  positions,
  spaceInfo,
  founding,
  settings,
  signing,
  webConsole,
  payments,
  governance,
  discussions,
  channels,
  circles,
  business,
  industry,
  recruiting,
}

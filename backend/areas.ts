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
import { spaceInfo } from './spaceInfo/index.ts'
import { spaces } from './spaces/index.ts'
import { tasks } from './tasks/index.ts'
import { tools } from './tools/index.ts'
import { users } from './users/index.ts'
import { votes } from './votes/index.ts'
import { webConsole } from './webConsole/index.ts'

/** Their listeners hear an event in this order. */
export const areas: Area[] = [
  users,
  chats,
  contacts,
  platform,
  spaces,
  authentication,
  spaceInfo,
  tools,
  equity,
  merchants,
  positions,
  contracts,
  webConsole,
  invitations,
  tasks,
  payments,
  settings,
  votes,
  members,
  governance,
  discussions,
  channels,
  circles,
  business,
  industry,
  recruiting,
  credentials,
  notices,
]

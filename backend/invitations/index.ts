import type { Area } from '../core/area.ts'
import { inviteCalls } from './inviteCalls.ts'

export const invitations: Area = {
  starts: [inviteCalls],
}

import type { FastifyInstance } from 'fastify'
import type { Api } from '../api.ts'
import { coeditingService } from './coediting.ts'
import { consoleService } from './console.ts'
import { contractService } from './contract.ts'
import { discussionService } from './discussion.ts'
import { groupService } from './group.ts'
import { h5Service } from './h5.ts'
import { imService } from './im.ts'
import { inviteService } from './invite.ts'
import { lowerOrganisationService } from './lowerOrganisation.ts'
import { membershipService } from './membership.ts'
import { projectLeadService } from './projectLead.ts'
import { regionService } from './regions.ts'
import { spaceService } from './space.ts'
import { systemService } from './system.ts'
import { talkService } from './talk.ts'
import { taskService } from './task.ts'
import { userService } from './user.ts'

export const services: ((api: Api, server: FastifyInstance) => void)[] = [
  userService,
  imService,
  groupService,
  systemService,
  h5Service,
  consoleService,
  spaceService,
  membershipService,
  lowerOrganisationService,
  inviteService,
  regionService,
  contractService,
  coeditingService,
  discussionService,
  talkService,
  projectLeadService,
  taskService,
]

/*
 * Gathers the functions that register the backend's routes into one list, so that a caller can
 * start them all with the same api and server. Importing it registers nothing; that happens when
 * the entries are called.
 */
import type { FastifyInstance } from 'fastify'
import type { Api } from '../api.ts'
import { coeditingService } from './coediting.ts'
import { consoleService } from './console.ts'
import { contractService } from './contract.ts'
import { discussionService } from './discussion.ts'
import { fileService } from './file.ts'
import { friendService } from './friend.ts'
import { groupService } from './group.ts'
import { h5Service } from './h5.ts'
import { inviteService } from './invite.ts'
import { joiningService } from './joining.ts'
import { lowerOrganisationService } from './lowerOrganisation.ts'
import { memberService } from './member.ts'
import { messageService } from './message.ts'
import { projectLeadService } from './projectLead.ts'
import { regionService } from './region.ts'
import { spaceService } from './space.ts'
import { systemService } from './system.ts'
import { talkService } from './talk.ts'
import { taskService } from './task.ts'
import { userService } from './user.ts'

/**
 * An entry may take fewer parameters than the type allows: groupService uses the api alone, while
 * h5Service needs the server too. A new service has to be both imported and entered here to be
 * part of the list.
 */
export const services: ((api: Api, server: FastifyInstance) => void)[] = [
  userService,
  messageService,
  groupService,
  friendService,
  fileService,
  systemService,
  h5Service,
  consoleService,
  spaceService,
  joiningService,
  memberService,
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

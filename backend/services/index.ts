import type { FastifyInstance } from 'fastify'
import type { Api } from '../api.ts'
import { contractService } from './contract.ts'
import { imService } from './im.ts'
import { membershipService } from './membership.ts'
import { spaceService } from './space.ts'
import { systemService } from './system.ts'
import { userService } from './user.ts'

export const services: ((api: Api, server: FastifyInstance) => void)[] = [
  userService,
  imService,
  systemService,
  spaceService,
  membershipService,
  contractService,
]

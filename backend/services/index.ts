import type { FastifyInstance } from 'fastify'
import type { Api } from '../api.ts'
import { imService } from './im.ts'
import { systemService } from './system.ts'
import { userService } from './user.ts'

export const services: ((api: Api, server: FastifyInstance) => void)[] = [userService, imService, systemService]

import type { FastifyRequest } from 'fastify'
import { MessageType } from '@/api/message'
import type { Api } from './api.ts'

/**
 * Sends what a pull asked for, between two LOADING frames, only to the login that asked.
 * The tabs of one browser share a login, so those frames name the cursor: a tab can tell whether the pull covers what it has missed.
 */
export function sendPull({ sessions, hub }: Api, request: FastifyRequest, cmd: number, cursor: number, frames: object[]): void {
  const session = sessions.find(request.headers.accesstoken)!
  const toLoading = (isLoading: boolean) => ({ type: MessageType.LOADING, content: JSON.stringify(isLoading), pulledAfter: cursor })
  for (const frame of [toLoading(true), ...frames, toLoading(false)]) hub.sendToSession(session.id, cmd, frame)
}

import type { FastifyRequest } from 'fastify'
import { MINUTE } from '@/common/date'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { sessionOf } from './logins.ts'
import type { ProofKind } from './records.ts'

const proofLife = 10 * MINUTE

const refusals: Record<ProofKind, string> = {
  securityPassword: '请先验证安全密码',
  loginPasswordCode: '短信验证已失效，请返回重新验证',
  securityPasswordCode: '短信验证已失效，请返回重新验证',
}

/** The app proves something in one call and acts in the next, so the caller's login remembers the proof. */
export function keepProof(api: Api, request: FastifyRequest, kind: ProofKind): void {
  sessionOf(api, request).proofs[kind] = Date.now() + proofLife
}

/** Uses the caller's proof up, or refuses. Make it the last check of a call, so that another refusal does not cost the proof. */
export function takeProof(api: Api, request: FastifyRequest, kind: ProofKind): void {
  const { proofs } = sessionOf(api, request)
  if ((proofs[kind] ?? 0) <= Date.now()) throw new Refusal(refusals[kind])
  delete proofs[kind]
}

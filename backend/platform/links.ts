import type { FastifyRequest } from 'fastify'
import type { PagePath } from '@/pages'
import type { Api } from '../core/api.ts'

/** What the app has stored for a shared link, which names it by `params`. Empty for an unknown link. */
export function readSharedContent({ world }: Api, { query }: FastifyRequest): URLSearchParams {
  const { params } = query as { params?: string }
  return new URLSearchParams(world.table('qrContents').find(({ token }) => token === params)?.qrContent)
}

/** The address that opens a page of the app. In a browser the app reads its launch link from its own address. */
export function toLaunchAddress(path: PagePath, query: Record<string, string>): string {
  const link = `woyuan://${path}?${new URLSearchParams({ ...query, isFrom: 'h5', timestamp: String(Date.now()) })}`
  return `/?launch=${encodeURIComponent(link)}`
}

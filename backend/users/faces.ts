import { getNameColour } from '@/components/avatar/avatar-drawing/avatar'
import type { Api } from '../core/api.ts'
import { html } from '../core/html.ts'
import { facePath, signingName } from './users.ts'

/** The picture of whoever has chosen none: the first character of his name, as the app draws it where it has only a name. */
export function faces({ server, world }: Api): void {
  server.get<{ Params: { id: string } }>(facePath(':id'), ({ params }, reply) => {
    const user = world.table('users').get(params.id)
    if (!user) return reply.code(404).send()
    const name = signingName(user)
    return reply.type('image/svg+xml').header('cache-control', 'no-cache').send(html`<svg xmlns="http://www.w3.org/2000/svg" width="200" height="200">
      <rect width="200" height="200" fill="${getNameColour(name)}"/>
      <text x="100" y="136" font-size="100" text-anchor="middle" fill="#fff" font-family="PingFang SC, Noto Sans SC, Noto Sans CJK SC, sans-serif">${[...name][0]?.toUpperCase()}</text>
    </svg>`.text)
  })
}

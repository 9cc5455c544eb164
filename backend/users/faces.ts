import { getNameColour } from '@/components/avatar/avatar-drawing/avatar'
import type { Api } from '../core/api.ts'
import { html } from '../core/html.ts'
import { facePath } from './users.ts'

/** The picture of whoever has chosen none: the first character of his name, as the app draws it where it has only a name. */
export function faces({ server }: Api): void {
  server.get<{ Params: { name: string } }>(`${facePath('')}:name`, ({ params: { name } }, reply) =>
    reply.type('image/svg+xml').header('cache-control', 'max-age=86400').send(html`<svg xmlns="http://www.w3.org/2000/svg" width="200" height="200">
      <rect width="200" height="200" fill="${getNameColour(name)}"/>
      <text x="100" y="136" font-size="100" text-anchor="middle" fill="#fff" font-family="PingFang SC, Noto Sans SC, Noto Sans CJK SC, sans-serif">${[...name][0]?.toUpperCase()}</text>
    </svg>`.text))
}

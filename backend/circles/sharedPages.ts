import type { FastifyRequest } from 'fastify'
import type { Api } from '../core/api.ts'
import { html, page } from '../core/html.ts'

/** The web pages behind a circle's poster and a forwarded post. Both lead into the app, to the circle's home. */
export function sharedPages({ server, world }: Api): void {
  function readContent({ query }: FastifyRequest): URLSearchParams {
    const { params } = query as { params?: string }
    return new URLSearchParams(world.table('qrContents').find(({ token }) => token === params)?.qrContent)
  }

  function toLaunchLink(circleId: number): string {
    const link = `woyuan://pages/circle/circle-home/index?isFrom=h5&id=${circleId}&timestamp=${Date.now()}`
    return `/?launch=${encodeURIComponent(link)}`
  }

  server.get('/h5/circle-share', (request, reply) => {
    const circle = world.table('circles').get(readContent(request).get('id'))
    return reply.redirect(circle ? toLaunchLink(circle.id) : '/h5/download')
  })

  // Anyone can make a link for any post, so the page shows no more than a forwarded card does: the title and the first words.
  server.get('/h5/post-detail', (request, reply) => {
    const post = world.table('circlePosts').get(readContent(request).get('postId'))
    const content = post && !post.isDeleted
      ? html`<h1>${post.title}</h1><p>${post.content.slice(0, 50)}…</p><p><a href="${toLaunchLink(post.circleId)}">在沃垣汇中查看</a></p>`
      : html`<p class="quiet">该帖子已删除</p>`
    return reply.type('text/html; charset=utf-8').send(page('圈子帖子', content))
  })
}

import type { Api } from '../core/api.ts'
import { html, page } from '../core/html.ts'
import { readSharedContent, toLaunchAddress } from '../platform/links.ts'

const toCircleAddress = (id: number) => toLaunchAddress('pages/circle/circle-home/index', { id: String(id) })

/** The web pages behind a circle's poster and a forwarded post. Both lead into the app, to the circle's home. */
export function sharedPages(api: Api): void {
  const { server, world } = api

  server.get('/h5/circle-share', (request, reply) => {
    const circle = world.table('circles').get(readSharedContent(api, request).get('id'))
    return reply.redirect(circle ? toCircleAddress(circle.id) : '/h5/download')
  })

  // Anyone can make a link for any post, so the page shows no more than a forwarded card does: the title and the first words.
  server.get('/h5/post-detail', (request, reply) => {
    const post = world.table('circlePosts').get(readSharedContent(api, request).get('postId'))
    const content = post && !post.isDeleted
      ? html`<h1>${post.title}</h1><p>${post.content.slice(0, 50)}…</p><p><a href="${toCircleAddress(post.circleId)}">在沃垣汇中查看</a></p>`
      : html`<p class="quiet">该帖子已删除</p>`
    return reply.type('text/html; charset=utf-8').send(page('圈子帖子', content))
  })
}

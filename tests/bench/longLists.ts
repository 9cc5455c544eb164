/** Each function fills one of the app's lists in the back end, and tells how to open it. */
import { addComment } from '../../backend/comments/comments'
import { findTodos } from '../../backend/notices/todos'
import type { Backend } from '../../backend/server'
import { addressOf } from '../world'

export interface LongList {
  title: string
  address: string
  /** A text of the rows. */
  shows: string
  /** How many more frames than with plain rows may be late. */
  moreLate: number
}

const DAY = 24 * 60 * 60 * 1000

/** The to-dos are of all the kinds that the demo has. They lie on five days, which the list loads as one page. */
export function fillTodos({ api, demo }: Backend): LongList {
  const samples = findTodos(api, { userId: demo.users.gu.id, isOpen: true })
  for (let i = 0; i < 1000; i++) {
    const { id: _, ...todo } = samples[i % samples.length]!
    api.world.table('todos').add({ ...todo, title: `储能站巡检 ${i + 1}`, expTime: Date.now() + 600_000 + i % 5 * DAY })
  }
  // The list draws the rows that it keeps anew whenever it moves on.
  return { title: '1,000 to-dos', address: addressOf('pages/backlog/backlog'), shows: '储能站巡检', moreLate: 5 }
}

export function fillComments({ api, demo }: Backend): LongList {
  const { id: postId, circleId } = demo.circles.posts.review
  const authors = [demo.users.gu, demo.users.zhou, demo.users.wang]
  for (let i = 0; i < 1000; i++) {
    addComment(api, { scene: 'post', sourceId: postId }, authors[i % authors.length]!.id, `第 ${i + 1} 个站也照这张表验收了，保护定值一项最容易漏。#微笑;`)
  }
  // With its face, emoji and icons a comment has far more to paint than a plain row.
  return { title: '1,000 comments', address: addressOf('pages/circle/circle-home/detail', { postId, circleId }), shows: '照这张表验收', moreLate: 10 }
}

export function fillSearchResults({ api, demo }: Backend): LongList {
  const { id: _, ...lead } = demo.industry.warehouse
  for (let i = 0; i < 500; i++) api.world.table('projectLeads').add({ ...lead, projectName: `园区微电网 ${i + 1} 期` })
  const address = addressOf('pages/leilan/search-list', { searchType: 0, keyword: '园区微电网', industryId: lead.industryId })
  return { title: '500 search results', address, shows: '园区微电网', moreLate: 2 }
}

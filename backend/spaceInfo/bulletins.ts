import { MAX_BULLETINS } from '@/api/bulletin'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { Bulletin } from './records.ts'

export const bulletinsOf = ({ world }: Api, spaceId: number): Bulletin[] =>
  world.table('bulletins').filter(row => row.spaceId === spaceId).sort((a, b) => a.sort - b.sort || b.id - a.id)

export function publishBulletin(api: Api, userId: number, draft: Omit<Bulletin, 'id' | 'edits'>): Bulletin {
  if (bulletinsOf(api, draft.spaceId).length >= MAX_BULLETINS) throw new Refusal(`最多只可添加${MAX_BULLETINS}个公告`)
  return api.world.table('bulletins').add({ ...draft, edits: [{ userId, time: Date.now() }] })
}

export function editBulletin(bulletin: Bulletin, userId: number, changes: Partial<Pick<Bulletin, 'title' | 'sort' | 'content'>>): void {
  const isChanged = Object.entries(changes).some(([name, value]) => bulletin[name as keyof typeof changes] !== value)
  if (!isChanged) return
  Object.assign(bulletin, changes)
  bulletin.edits.push({ userId, time: Date.now() })
}

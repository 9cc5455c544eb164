import { createBulletin, deleteBulletin, getBulletin, getBulletinHistory, getBulletins, MAX_BULLETINS, modifyBulletin, type SpaceBulletin } from '@/api/bulletin'
import { formatTime, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { Spaces } from '../spaces/spaces.ts'
import type { User } from '../users/records.ts'
import { bulletinsOf, editBulletin, publishBulletin } from './bulletins.ts'
import type { Bulletin } from './records.ts'

const draftReaders = { title: read.words(20), sort: read.integer(1, MAX_BULLETINS), content: read.words(2000) }

export function bulletinCalls(api: Api): void {
  const bulletins = api.world.table('bulletins')
  const spaces = new Spaces(api)

  const mustGovern = (user: User, spaceId: number) => spaces.mustGovern(user, spaces.mainNodeOf(spaceId).id)

  function toBulletin({ edits, ...bulletin }: Bulletin): SpaceBulletin {
    const { userId, time } = edits[0]!
    const { spaceId } = bulletin
    const author = spaces.personIn(spaceId, userId)
    return { ...bulletin, ...author, opeId: spaces.mainNodeOf(spaceId).id, spaceType: spaces.getSpace(spaceId).kind, createTime: formatTime(time) }
  }

  function findReadable(user: User, id: number): Bulletin | undefined {
    const bulletin = bulletins.get(id)
    if (bulletin) spaces.mustBeIn(user, bulletin.spaceId)
    return bulletin
  }

  function getEditable(user: User, id: number): Bulletin {
    const bulletin = bulletins.get(id)
    if (!bulletin) throw new Refusal('公告已不存在')
    mustGovern(user, bulletin.spaceId)
    return bulletin
  }

  api.answer(getBulletins, { spaceId: read.id }, (user, { spaceId }) => {
    spaces.mustBeIn(user, spaceId)
    return bulletinsOf(api, spaceId).map(toBulletin)
  })
  api.answer(getBulletin, { id: read.id }, (user, { id }) => {
    const bulletin = findReadable(user, id)
    return bulletin ? toBulletin(bulletin) : null
  })
  api.answer(getBulletinHistory, { noticeId: read.id }, (user, { noticeId }) => {
    const bulletin = findReadable(user, noticeId)
    if (!bulletin) return []
    return bulletin.edits
      .map(({ userId, time }, i) => ({ ...spaces.personIn(bulletin.spaceId, userId), submitTime: formatTime(time), operateTypeText: i ? '编辑了公告' : '发布了公告' }))
      .reverse()
  })

  api.answer(createBulletin, { ...draftReaders, spaceId: read.id }, (user, draft) => {
    mustGovern(user, draft.spaceId)
    publishBulletin(api, user.id, draft)
  })
  api.answer(modifyBulletin, { ...draftReaders, id: read.id }, (user, { id, ...changes }) => editBulletin(getEditable(user, id), user.id, changes))
  api.answer(deleteBulletin, { id: read.id }, (user, { id }) => void bulletins.remove(getEditable(user, id).id))
}

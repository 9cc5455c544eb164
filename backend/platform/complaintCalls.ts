import { complaintReasons, ComplaintTarget, nameOfOption, sendComplaint } from '@/api/complaint'
import { MAX_COMMENT_LENGTH } from '@/api/postComment'
import { formatTime } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables { complaints: ComplaintRow }
}

interface ComplaintRow extends Row {
  userId: number
  time: number
  targetType: ComplaintTarget
  targetId: number
  targetName: string
  type: string
  content: string
  pictures: string[]
}

export function complaintCalls(api: Api): void {
  const complaints = api.world.table('complaints')
  const users = api.world.table('users')

  api.answer(sendComplaint, {
    targetType: read.oneOf(ComplaintTarget),
    targetId: read.id,
    // A comment goes by its whole text, in which each emoji takes up to five characters.
    targetName: read.optional(read.text(MAX_COMMENT_LENGTH * 5), ''),
    type: read.oneOf(complaintReasons.map(({ val }) => String(val))),
    content: read.words(300),
    images: read.optional(read.list(read.object({ originUrl: read.url }), 6), []),
  }, (user, { images, ...complaint }) => {
    complaints.add({ ...complaint, userId: user.id, time: Date.now(), pictures: images.map(({ originUrl }) => originUrl) })
  })

  api.standIns.add('投诉', () => complaints.all().reverse().map(({ id, userId, time, targetName, type, content, pictures }) => ({
    id,
    title: `${users.get(userId)!.nickName}投诉「${targetName}」：${nameOfOption(complaintReasons, type, '')}`,
    lines: [content, formatTime(time)],
    pictures,
  })))
}

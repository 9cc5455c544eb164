import { enums, MESSAGE_TYPE } from '@/common/enums'
import { WS_CMD } from '@/common/commands'
import { formatTime, pageOf } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { Notice } from './records.ts'

const { READED, SENDED } = enums.MESSAGE_STATUS

/** The categories of the message centre, in its order. */
const categories: { [pageCode: string]: string } = {
  XXTZ: '消息通知',
  YQXX: '邀请消息',
  QYDT: '签约动态',
  HYGX: '好友关系',
  DBSH: '待办审批',
  DBTP: '待办投票',
  DBQY: '待办签约',
  BDXZ: '表单协作',
  DBPF: '待办评分',
  QZSH: '圈子审核',
  XMZX: '项目咨询',
}

/** Puts a message into someone's message centre and tells their devices. */
export function sendNotice(api: Api, notice: Pick<Notice, 'userId' | 'category' | 'title' | 'content' | 'templateType'> & Partial<Notice>): Notice {
  const notices = api.world.table('notices')
  const seqNo = api.world.takeId()
  const added = notices.add({ date: formatTime(Date.now()).slice(0, 16), isRead: false, businessStatus: 0, status: 1, contentData: {}, ...notice, seqNo })
  api.hub.send(notice.userId, WS_CMD.SYSTEM_MESSAGE, toFrame(added))
  return added
}

/** Writes the answer into every message about the matter, or only into one person's. */
export function settleNotices({ world }: Api, businessGroup: number, businessStatus: number, userId?: number): void {
  for (const notice of world.table('notices').all()) {
    if (notice.businessGroup === businessGroup && (!userId || notice.userId === userId)) notice.businessStatus = businessStatus
  }
}

/** The matter is decided: who hasn't answered no longer can. */
export function closeNotices({ world }: Api, businessGroup: number): void {
  for (const notice of world.table('notices').all()) {
    if (notice.businessGroup === businessGroup && !notice.businessStatus) notice.status = 2
  }
}

const toFrame = ({ id, seqNo, title, date, isRead }: Notice) =>
  ({ id, seqNo, type: MESSAGE_TYPE.TEXT, content: title, sendId: 0, sendTime: Date.parse(`${date.replace(' ', 'T')}:00+08:00`), status: isRead ? READED : SENDED })

export function noticeCalls(api: Api): void {
  const { world, hub } = api
  const notices = world.table('notices')

  /* The message centre. A category's id is its place in the table. */

  const codes = Object.keys(categories)
  const codeOf = (categoryId: unknown) => codes[Number(categoryId) - 1]
  const noticesOf = (userId: number, code?: string) =>
    notices.filter(notice => notice.userId === userId && notice.category === code).sort((a, b) => a.date.localeCompare(b.date))

  api.post('/zanth-system/app/messageCategory/list', ({ user }) => codes.map((pageCode, i) => {
    const own = noticesOf(user.id, pageCode)
    const { title, date } = own.at(-1) ?? {}
    const unReadCount = own.filter(({ isRead }) => !isRead).length
    return { id: i + 1, pageCode, title: categories[pageCode], unReadCount, message: title ? { title, date } : undefined }
  }))
  api.post('/zanth-system/app/messageCategory/unReadCount', ({ user, body }) => {
    const isCounted = ({ isRead, industryId }: Notice) => !isRead && (!body.industryId || industryId === Number(body.industryId))
    return noticesOf(user.id, codeOf(body.categoryId)).filter(isCounted).length
  })
  api.post('/zanth-system/app/messageCategory/readMessage', ({ user, body }) => {
    const unread = noticesOf(user.id, codeOf(body.categoryId)).filter(({ isRead }) => !isRead)
    for (const notice of unread) notice.isRead = true
    if (unread.length) hub.send(user.id, WS_CMD.SYSTEM_MESSAGE, { type: MESSAGE_TYPE.READED })
  })

  api.post('/zanth-system/app/message/pageList', ({ user, body }) => {
    const rows = noticesOf(user.id, codeOf(body.categoryId)).filter(({ industryId }) => !body.industryId || industryId === Number(body.industryId))
    return pageOf(rows.reverse().map(({ isRead, userId: _, ...notice }) => ({ ...notice, isUnRead: !isRead })), body)
  })

  api.get('/im/message/system/pullOfflineMessage', ({ user, query }) => {
    const send = (data: unknown) => hub.send(user.id, WS_CMD.SYSTEM_MESSAGE, data)
    send({ type: MESSAGE_TYPE.LOADING, content: 'true' })
    for (const notice of notices.filter(({ userId, seqNo }) => userId === user.id && seqNo > Number(query.minSeqNo))) send(toFrame(notice))
    send({ type: MESSAGE_TYPE.LOADING, content: 'false' })
  })
}

import { ProblemType, problemTypeNames, sendFeedback } from '@/api/feedback'
import { formatTime } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'

export function feedbackCalls(api: Api): void {
  const feedback = api.world.table('feedback')
  const users = api.world.table('users')

  api.answer(sendFeedback, {
    problemType: read.oneOf(ProblemType),
    description: read.words(2000),
    images: read.optional(read.list(read.url, 9), []),
    acceptPhone: read.optional(read.text(20), ''),
  }, (user, input) => void feedback.add({ ...input, userId: user.id, time: Date.now() }))

  api.standIns.add('问题反馈', () => feedback.all().reverse().map(({ id, userId, time, problemType, description, images, acceptPhone }) => ({
    id,
    title: `${users.get(userId)!.nickName}：${problemTypeNames[problemType]}`,
    lines: [description, `${formatTime(time)}，${acceptPhone ? `回访电话 ${acceptPhone}` : '不接受回访'}`],
    pictures: images,
  })))
}

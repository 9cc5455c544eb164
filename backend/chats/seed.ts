import type { Api } from '../core/api.ts'

export function seedChats({ world }: Api) {
  const friendships = world.table('friendships')
  const messages = world.table('messages')
  const befriend = (a: number, b: number) => {
    friendships.add({ userId: a, friendId: b, remark: '' })
    friendships.add({ userId: b, friendId: a, remark: '' })
  }
  for (const id of [2, 3, 4]) befriend(1, id)
  befriend(2, 3)

  const group = world.table('groups').add({ name: '储能项目周会', headImageThumb: '' })
  for (const userId of [1, 2, 3, 4]) {
    world.table('groupMembers').add({ groupId: group.id, userId, isManager: userId === 1, quit: false })
  }
  const yesterday = Date.now() - 24 * 60 * 60 * 1000
  const say = (sendId: number, target: { recvId: number } | { groupId: number }, content: string, minutes: number) =>
    messages.add({ type: 0, content, sendId, ...target, sendTime: yesterday + minutes * 60_000 })
  say(2, { recvId: 1 }, '储能区的布置图更新了，消防通道按 6 米留的，您看一下。', 0)
  say(1, { recvId: 2 }, '收到，下午开会时一起过一遍。', 4)
  say(3, { recvId: 1 }, '尾款比例建议调到 10%，验收后 30 天内付清。', 30)
  group.topMessageId = say(2, { groupId: group.id }, '本周五上午十点线上碰头，议题是并网验收安排。', 50).id
  say(4, { groupId: group.id }, '好的，我准备检测报告。', 55)
}

/*
 * Fills a world with demo people, their chats and the platform's own texts, industries and videos,
 * and lets the seeds beside it add the rest. `seed` runs the steps one after another on the same
 * world, and they refer to people by the fixed ids of `demoPeople`. `signIn` uses the same list
 * and the shared password to get a session through the ordinary sign-in call.
 */
import type { FastifyInstance } from 'fastify'
import type { LoginInfo } from '../../src/common/login.ts'
import type { Api } from '../api.ts'
import { hash } from '../services/user.ts'
import type { World } from '../world.ts'
import { seedContacts } from './contacts.ts'
import { seedDiscussions } from './discussions.ts'
import { seedNews } from './news.ts'
import { seedNotices } from './notices.ts'
import { seedSpaces } from './spaces.ts'
import { seedTalks } from './talks.ts'

/** The people who can be signed in at once. All have the same passwords. */
export const demoPassword = 'woyuan123'
/**
 * The chats below name people by these ids, so changing one means changing both. An empty `head`
 * gives no picture address, and an empty `entName` gives `authStatus` 0 instead of 2.
 */
export const demoPeople = [
  { id: 1, phoneNo: '13800000001', name: '顾明远', head: 'man', entName: '上海启明储能科技有限公司' },
  { id: 2, phoneNo: '13800000002', name: '周雅宁', head: 'woman', entName: '上海启明储能科技有限公司' },
  { id: 3, phoneNo: '13800000003', name: '林嘉树', head: '', entName: '苏州恒岳电气有限公司' },
  { id: 4, phoneNo: '13800000004', name: '王启明', head: 'ridge', entName: '苏州恒岳电气有限公司' },
  { id: 5, phoneNo: '13800000005', name: '陈思雨', head: 'leaf', entName: '' },
  { id: 6, phoneNo: '13800000006', name: '赵一航', head: '', entName: '' },
]

/** Signs one of them in, as the sign-in page does. */
export async function signIn({ server }: { server: FastifyInstance }, name: string): Promise<LoginInfo> {
  // The name must be one of `demoPeople`; any other makes this throw before a request is sent.
  const payload = { userName: demoPeople.find(person => person.name === name)!.phoneNo, password: demoPassword, loginType: 1 }
  // `inject` hands the request to the server without a network connection. Only `data` is
  // returned: the code and message of the answer aren't looked at, so a refusal has to be noticed
  // by the caller.
  return (await server.inject({ method: 'POST', url: '/v1-zanth/user/login', payload })).json().data
}

function seedPeople({ world }: Api) {
  // Several values follow from the id: 3 gives a `did` that goes on with 3333 after its prefix,
  // and a score of 86 - 3 = 83. Only the person with id 1 gets a security password, which equals
  // the sign-in password.
  for (const { id, phoneNo, name, head, entName } of demoPeople) {
    world.table('users').add({
      id,
      phoneNo,
      passwordHash: hash(demoPassword),
      securityPasswordHash: id === 1 ? hash(demoPassword) : '',
      nickName: name,
      realName: name,
      headImageUrl: head && `/static/people/${head}.png`,
      did: `did:wy:user:${String(id).repeat(4)}8F3C71A9E04D2B65C1`,
      authStatus: entName ? 2 : 0,
      vitalityScore: 86 - id,
      entName,
      createTime: '2024-05-18',
      hasBindInviteCode: true,
      deleted: false,
      isBanned: false,
    })
  }
}

function seedChats({ world }: Api) {
  const friendships = world.table('friendships')
  const messages = world.table('messages')
  // A friendship takes two rows, one for each side, so that either can have a remark of his own.
  // The four pairs below make eight rows.
  const befriend = (a: number, b: number) => {
    friendships.add({ userId: a, friendId: b, remark: '' })
    friendships.add({ userId: b, friendId: a, remark: '' })
  }
  for (const id of [2, 3, 4]) befriend(1, id)
  befriend(2, 3)

  const group = world.table('groups').add({ name: '储能项目周会', headImageThumb: '' })
  // A `joinedAt` of 0 lies before all messages of the group. Only the person with id 1 manages it.
  for (const userId of [1, 2, 3, 4]) {
    world.table('groupMembers').add({ groupId: group.id, userId, isManager: userId === 1, quit: false, joinedAt: 0 })
  }
  const yesterday = Date.now() - 24 * 60 * 60 * 1000
  // The target is either a person or a group, so a message carries just one of the two ids. The
  // minutes count from 24 hours ago; the largest is 55, which keeps all of them in the past.
  const say = (sendId: number, target: { recvId: number } | { groupId: number }, content: string, minutes: number) =>
    messages.add({ type: 0, content, sendId, ...target, sendTime: yesterday + minutes * 60_000 })
  say(2, { recvId: 1 }, '储能区的布置图更新了，消防通道按 6 米留的，您看一下。', 0)
  say(1, { recvId: 2 }, '收到，下午开会时一起过一遍。', 4)
  say(3, { recvId: 1 }, '尾款比例建议调到 10%，验收后 30 天内付清。', 30)
  // The message has to be stored before the group can point to it, hence the id is taken from the
  // row that `say` returns.
  group.topMessageId = say(2, { groupId: group.id }, '本周五上午十点线上碰头，议题是并网验收安排。', 50).id
  say(4, { groupId: group.id }, '好的，我准备检测报告。', 55)
}

function seedPlatform({ world }: Api) {
  const agreements = world.table('agreements')
  const texts: [string, string, string[]][] = [
    ['用户协议', '注册与登录', ['LOGIN']],
    ['隐私政策', '注册与登录', ['LOGIN']],
    ['免责声明', '使用平台服务', ['LOGIN']],
    ['灵活用工共享服务协议', '以自然人身份加入空间', ['SHARE']],
  ]
  for (const [name, usageScenarios, tags] of texts) {
    // The id is taken beforehand because the row needs it twice, as `id` and as `agreementId`.
    const id = world.takeId()
    agreements.add({
      id,
      name,
      agreementId: id,
      version: '1.0',
      isLastVersion: true,
      tags,
      usageScenarios,
      contents: `<h3>${name}</h3><p>本文是开发环境的示例文本。正式文本由各部署方在平台后台维护。</p>`,
    })
  }
  const industries = world.table('industries')
  for (const [name, picture] of [['智能制造', 'factory'], ['新能源', 'energy'], ['文化创意', 'culture']]) {
    industries.add({ name: name!, cardImg: `/static/sample/industry-${picture}.png` })
  }
  seedVideos(world)
}

/** More than one page of them, so that the list has an end to reach. */
function seedVideos(world: World) {
  const videos: [file: string, title: string, subTitle: string][] = [
    ['partners', '什么是数字空间', '三分钟认识项目、组织与企业空间'],
    ['signing', '当面签约', '合同逐条商议，双方同时在线'],
    ['progress', '任务与验收', '按阶段提交成果，逐项验收'],
    ['partners', '创建第一个项目空间', '从名称、规则到邀请成员'],
    ['signing', '怎样修改合同条款', '每一处改动都有记录'],
    ['progress', '付款申请与审批', '金额、账户与合同自动核对'],
    ['partners', '邀请伙伴加入', '用空间名片或二维码邀请'],
    ['signing', '更换签约代表', '投票通过后立即生效'],
    ['progress', '读懂空间状态', '正常、预警与危险各表示什么'],
    ['partners', '数字身份DID有什么用', '您在数字空间的唯一身份标识'],
    ['signing', '议事频道里的投票与评分', '重要事项由成员共同决定'],
    ['progress', '待办事项在哪里', '审批、投票和签约集中处理'],
  ]
  // The twelve entries share three files, each with an mp4 and a jpg of the same name. Views fall
  // by 21 per entry, from 320 to 320 - 11 * 21 = 89. A seventeenth entry would get -16.
  for (const [i, [file, title, subTitle]] of videos.entries()) {
    world.table('videos').add({ title, subTitle, videoUrl: `/h5/videos/${file}.mp4`, coverImg: `/h5/videos/${file}.jpg`, viewNum: 320 - i * 21 })
  }
}

/** A small living world to begin with. */
export function seed(api: Api): void {
  // The people come first, so that the ids in the chats already stand for stored users.
  seedPeople(api)
  seedChats(api)
  seedContacts(api)
  seedPlatform(api)
  seedSpaces(api)
  seedDiscussions(api)
  seedTalks(api)
  seedNews(api)
  seedNotices(api)
}

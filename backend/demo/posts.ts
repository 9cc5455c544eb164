/*
 * Writes the posts of the four demo circles and the discussion below one of them. Each step runs
 * inside happened with a number of hours ago, and the numbers shrink along a thread, so that a
 * reply is younger than what it answers. Posts, comments and likes go through the same functions
 * as the rest of the program, and the flags for top and essence are set afterwards on the returned
 * posts. The circles and users must exist beforehand.
 */
import { publish, threadOf } from '../circles/posts.ts'
import type { Circle, Post } from '../circles/records.ts'
import { addComment, addReply } from '../comments/comments.ts'
import { setLiked } from '../comments/likes.ts'
import type { Api } from '../core/api.ts'
import { happened } from '../core/happened.ts'
import { sampleDocument } from '../platform/sampleDocument.ts'
import type { Demo } from './index.ts'

/**
 * The picture's name doubles as its fileId.
 */
const toPictures = (...names: string[]) => names.map(name => ({ url: `/static/scenes/${name}.png`, fileId: name }))

/**
 * Listed from the newest to the oldest, because the loop in seedPosts turns the index into an age.
 */
const notes: [title: string, content: string][] = [
  ['液冷柜冬季投运的三点提醒', '先确认冷却液冰点，再预热电芯到 15 ℃ 以上，首次充电倍率不要超过 0.2C。'],
  ['接地电阻实测值怎么记', '每个测点记录三次读数、土壤湿度和仪表编号，验收时只认原始记录。'],
  ['本月线下交流改到周六', '地点不变，仍在临港项目部二楼会议室，下午两点开始。'],
  ['消防联动调试顺序', '先单点测试探测器，再测声光报警，最后带气瓶模拟喷放。'],
  ['直流侧绝缘告警排查', '八成的告警来自接插件进水。逐簇断开，比整站停机快得多。'],
  ['电缆沟封堵的常见问题', '防火泥厚度不足、穿管处漏封，是上季度整改单里最多的两项。'],
  ['峰谷套利测算口径统一', '请按两充两放、年运行 330 天、系统效率 87% 测算，方便互相比较。'],
  ['吊装方案要提前七天报审', '单柜超过 3 吨的，须附地基承载力复核记录。'],
  ['备件清单参考', '熔断器、风扇和采集线束建议按装机量的 2% 备货。'],
]

/** More than one page of posts in the builders' circle, one of them with a long discussion, and a few in the other circles. */
export function seedPosts(api: Api, { gu, zhou, lin, wang }: Demo['users'], circles: Record<'builders' | 'testers' | 'investors' | 'square', Circle>) {
  const { builders, testers, investors, square } = circles
  // The author is whoever created the circle, so a post needs no user of its own here.
  const write = (hoursAgo: number, circle: Circle, title: string, content: string, files?: Partial<Pick<Post, 'pictures' | 'documents'>>) =>
    happened(hoursAgo, () => publish(api, circle, { userId: circle.createBy, title, content, ...files }))

  const welcome = write(24 * 60, builders, '入圈须知', '这里交流储能电站的施工与验收经验。完成培训可获得权证，凭权证可以洽谈产业里的交易机会。')
  welcome.isTop = true
  // Ages run from 3 days for the first note to 3 + 4 * 8 = 35 days for the ninth. With more than
  // fifteen notes the last would be older than the circle's welcome post, which is 60 days old.
  for (const [i, [title, content]] of notes.entries()) write(24 * (3 + 4 * i), builders, title, content)

  // One string with line breaks makes the six paragraphs. The document takes both url and size
  // from sampleDocument, so the two agree.
  const review = write(20, builders, '临港二期并网验收复盘', [
    '二期 20 MWh 上周一次通过并网验收，把几处容易返工的地方记在这里。',
    '一、保护定值要在送电前两周与调度核对，现场改一次就要重新出单。',
    '二、电能质量测试需要连续 24 小时的数据，排计划时别漏掉这一天。',
    '三、消防验收与并网验收可以同步准备，但两边要的图纸版本必须一致。',
    '四、电池簇压差超过 5 V 的先做均衡，不要带着告警去验收。',
    '完整的检查表放在附件里，欢迎补充各自项目上遇到的情况。',
  ].join('\n'), {
    pictures: toPictures('storage', 'grid', 'solar'),
    documents: [{ url: sampleDocument.url, fileId: 'checklist', fileName: '并网验收检查表.pdf', fileSize: sampleDocument.size }],
  })
  review.isEssence = true

  // The last argument of addReply names the person answered. gu replies to the comment itself and
  // leaves it out; wang then answers gu, and lin answers wang, all below the same question.
  const question = happened(18, () => addComment(api, threadOf(review), lin.id, '电能质量测试是自己做的，还是请的第三方？'))
  happened(17, () => addReply(api, question, gu.id, '请的第三方，调度只认有资质的报告。'))
  happened(16, () => addReply(api, question, wang.id, '检测认证圈里有几家可以推荐。', gu.id))
  happened(15, () => addReply(api, question, lin.id, '多谢两位，我去问问。#拍手;', wang.id))
  happened(6, () => addComment(api, threadOf(review), zhou.id, '检查表很实用，已经转给项目部了 #点赞;'))
  // setLiked takes the id of a post or of a comment alike. Five hours ago is later than everything
  // liked here, the question being 18 hours old.
  happened(5, () => {
    for (const { id } of [gu, zhou, lin, wang]) setLiked(api, id, review.id, true)
    setLiked(api, zhou.id, question.id, true)
    setLiked(api, lin.id, welcome.id, true)
  })

  write(50, testers, '新版储能电池检测项目对照', '热失控扩散和绝热温升列为必检项，送样数量从 6 只增加到 9 只。', { pictures: toPictures('circuit') })
  write(24 * 8, investors, '工商业储能收益怎么看', '先看用户的负荷曲线，再看电价政策，最后才是设备价格。')
  write(24 * 5, square, '欢迎来到新能源产业', '产业的公告和活动都会发布在这里。')
  return { welcome, review, question }
}

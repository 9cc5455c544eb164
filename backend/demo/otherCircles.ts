/*
 * Sets up one organisation with a circle, a course, members and posts for each of two industries,
 * from a table of texts. The order follows the ids: the warrant definition comes first, then the
 * organisation, then the circle that needs both, and the posts last.
 */
import { CircleType } from '@/api/circle'
import { SpaceType } from '@/api/space'
import { foundCircle } from '../circles/circles.ts'
import { admit } from '../circles/members.ts'
import { publish } from '../circles/posts.ts'
import { addCourse } from '../circles/training.ts'
import type { Api } from '../core/api.ts'
import { daysAgo, happened } from '../core/happened.ts'
import { foundSpace } from '../spaces/structure.ts'
import type { Demo } from './index.ts'

/**
 * The keys must also be keys of the platform's industries, because the industry's id is looked up
 * by them. A scene is a bare picture name.
 */
const samples = {
  manufacturing: {
    organisation: '长三角智能制造协会',
    circle: { circleName: '智能产线圈', circleDesc: '自动化改造、精密加工与供应链对接', circleAvatar: '/static/sample/circle-makers.png' },
    warrant: { credentialName: '合格供应商', credentialDesc: '可承接设备、加工与软件订单' },
    course: '供应商签约须知',
    posts: [
      { title: '焊接工作站验收看哪几项', content: '节拍、焊缝一致性和换型时间要连续测满一个班次，只看样件容易漏掉夹具的热变形。', scene: 'welding' },
      { title: '外协加工的图纸怎么交', content: '三维模型和带公差的二维图一起给，关键尺寸单独列表，首件确认后再批量投料。', scene: 'machining' },
    ],
  },
  culture: {
    organisation: '江南文创联合会',
    circle: { circleName: '乡村文创圈', circleDesc: '手作、民宿与乡村活动的合作交流', circleAvatar: '/static/sample/circle-artisans.png' },
    warrant: { credentialName: '文旅合伙人', credentialDesc: '可参与文创设计与民宿运营' },
    course: '与村集体签约须知',
    posts: [
      { title: '周末市集摊位开放报名', content: '本月主题是茶与器，共 40 个摊位，手作工作室优先，每个摊位配一桌两椅。', scene: 'market' },
      { title: '联名茶器的分成怎么谈', content: '先约定打样费由谁承担，再按实际回款分成，设计署名和图稿归属也写进合同。', scene: 'pottery' },
    ],
  },
}

/** In each of the two smaller industries 王启明 runs an organisation with one circle. Returns the warrant that each circle grants. */
export function seedOtherIndustries(api: Api, { users: { wang, zhou, lin }, platform }: Demo) {
  function seedIndustry(industry: keyof typeof samples) {
    const { organisation, circle: profile, warrant, course, posts } = samples[industry]
    const industryId = platform.industries[industry].id
    // Added before the circle because foundCircle takes the definition's id.
    const definition = api.world.table('warrantDefinitions').add({ ...warrant, industryId })

    const circle = daysAgo(130, () => {
      const { node } = foundSpace(api, { userId: wang.id, kind: SpaceType.ORGANISATION, name: organisation, industryId })
      const founded = foundCircle(api, { ...profile, industryId, orgId: node.id, circleType: CircleType.BY_REQUEST, createBy: wang.id }, [definition.id])
      // Both courses play the same video; only the file name follows the course title.
      addCourse(api, founded, course, { url: '/h5/videos/signing.mp4', name: `${course}.mp4` })
      // The founder is not in this list, since the circle is created in his name.
      for (const { id } of [zhou, lin]) admit(api, founded, id)
      return founded
    })
    for (const [index, { scene, ...texts }] of posts.entries()) {
      const pictures = [{ url: `/static/scenes/${scene}.png`, fileId: scene }]
      // The time is in hours: the first post is 30 hours old and the second 130, so the table
      // lists the newest first. Both fall well after the founding 130 days ago.
      happened(30 + 100 * index, () => publish(api, circle, { ...texts, userId: wang.id, pictures }))
    }
    return definition
  }

  // The keys are the names under which the opportunities look up these warrants.
  return { supplier: seedIndustry('manufacturing'), partner: seedIndustry('culture') }
}

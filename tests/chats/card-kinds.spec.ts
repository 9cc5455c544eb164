import type { Backend } from '../../backend/server'
import { expect, expectOpened, test, type Opened } from '../samples/watchedTest'
import { tapChat } from './tapChat'

interface Case {
  chat: string
  /** Words that tell the card from the others of its chat. Of several, the newest is taken. */
  about: string | RegExp
  opens: Opened
}

const discussion = '并网验收方案议事'
const governors = '洋山港岸电储能示范治理人'
const countdown = '距结束：\\d+:\\d\\d:\\d\\d'

const contractView = ({ demo }: Backend, { groupId }: { groupId: number }): Opened =>
  ({ path: 'pages/chat/chat-box', query: { targetId: groupId }, shows: 'APP仅可确认签章', spaceId: demo.spaces.storage.space.id })

const vote = ({ tool, vote }: Backend['demo']['discussions']['runningVote'], state: string): Case => ({
  chat: discussion,
  about: new RegExp(tool.voteQuestion + state),
  opens: { path: 'pages/discussion/vote/voting-details', query: { id: tool.id, voteId: vote.id }, shows: tool.voteQuestion },
})
const score = ({ id, scoreQuestion }: Backend['demo']['discussions']['runningScore'], state: string): Case => ({
  chat: discussion,
  about: new RegExp(scoreQuestion + state),
  opens: { path: 'pages/discussion/score/rating-details', query: { id }, shows: scoreQuestion },
})
const form = ({ id: formId, fileName }: Backend['demo']['discussions']['projectForm'], path: Opened['path']): Case =>
  ({ chat: discussion, about: fileName, opens: { path, query: { formId, fileName }, shows: fileName } })

const cases: Record<string, (backend: Backend) => Case> = {
  'module comment': backend =>
    ({ chat: '储能电池采购合同', about: /乙方的开户行换了.*最后编辑.*周雅宁/, opens: contractView(backend, backend.demo.contracts.purchase) }),
  'running amendment': backend =>
    ({ chat: '土建施工总承包合同', about: /距离结束\d+:.*未操作.*启明储能.*已同意.*恒岳电气/, opens: contractView(backend, backend.demo.contracts.civilWorks) }),
  'passed amendment': backend =>
    ({ chat: '能量管理系统软件许可合同', about: '改约申请已通过', opens: contractView(backend, backend.demo.contracts.software) }),
  'refused amendment': backend =>
    ({ chat: '储能电池采购合同', about: /改约申请被拒绝.*已拒绝/, opens: contractView(backend, backend.demo.contracts.purchase) }),
  'running settings vote': ({ demo: { settings } }) => ({
    chat: governors,
    about: new RegExp(`共有1项数字空间设置被修改${countdown}`),
    opens: {
      path: 'pages/space-set/space-set',
      query: { isChangeRecord: 1, voteId: settings.pending.vote.id },
      shows: '距离投票结束',
      spaceId: settings.harbour.space.id,
    },
  }),
  'ended settings vote': ({ demo: { settings } }) => ({
    chat: governors,
    about: '共有2项数字空间设置被修改已完结',
    opens: { path: 'pages/voting-details/voting-details', query: { voteId: settings.passed.vote.id }, shows: '周雅宁', spaceId: settings.harbour.space.id },
  }),
  'running vote': ({ demo }) => vote(demo.discussions.runningVote, countdown),
  'ended vote': ({ demo }) => vote(demo.discussions.passedVote, '已完结'),
  'running score': ({ demo }) => score(demo.discussions.runningScore, countdown),
  'ended score': ({ demo }) => score(demo.discussions.endedScore, '已完结'),
  'product form': ({ demo }) => form(demo.discussions.productForm, 'pages/discussion/form/financial-product-form'),
  'project form': ({ demo }) => form(demo.discussions.projectForm, 'pages/discussion/form/project-info-form'),
}

for (const [name, describe] of Object.entries(cases)) {
  test(`the card of the ${name} tells of its matter and leads to it`, async ({ backend, watchAs }) => {
    const { chat, about, opens } = describe(backend)
    const { phone, look } = await watchAs('顾明远', 'pages/chat/chat', `card.${name}`)
    await tapChat(phone, chat)
    const card = phone.locator('.page:visible article').filter({ hasText: about }).last()
    await card.scrollIntoViewIfNeeded()
    await look('card')

    await card.getByRole('button', { name: /查看$/ }).tap()
    await expectOpened(phone, opens)
    // A contract's view takes the conversation's place on the same page.
    await expect(card).toBeHidden()
    await look('tapped')
  })
}

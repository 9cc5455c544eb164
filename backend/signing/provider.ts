import { randomUUID } from 'node:crypto'
import type { FastifyReply } from 'fastify'
import { NoticeStatus } from '@/api/notice'
import { DAY } from '@/common/date'
import { getContract, spaceIdOf } from '../contracts/contracts.ts'
import type { Contract, Signatory } from '../contracts/records.ts'
import { tellChanged } from '../contracts/rooms.ts'
import { partyTags, titleOf } from '../contracts/subject.ts'
import type { Api } from '../core/api.ts'
import { html, standInPage } from '../core/html.ts'
import { endMatter, sendNotice, settleMatter } from '../notices/notices.ts'
import { raiseTodo } from '../notices/todos.ts'
import { awaitSubmission, entriesOf, lastConfirmation } from './confirmations.ts'
import { signContract } from './signContract.ts'

/** Signing at the provider of electronic signatures, and the stand-in that plays the provider. */

const LINK_LIFE = 30 * DAY

export const signatoriesOf = ({ world }: Api, contractId: number): Signatory[] => world.table('signatories').filter(row => row.contractId === contractId)
export const signingPathOf = ({ token }: Signatory): string => `/h5/sign/${token}`

/** The signatories are those who confirmed, under the legal names that they gave. */
export function submitForSigning(api: Api, contract: Contract): void {
  const confirmation = lastConfirmation(api, contract.id, 'SIGN_CONFIRM')!
  const signatories = api.world.table('signatories')
  for (const { id } of signatoriesOf(api, contract.id)) signatories.remove(id)
  for (const { userId, party, legalName } of entriesOf(api, confirmation)) {
    signatories.add({ contractId: contract.id, userId, party, legalName: legalName!, token: randomUUID(), hasSigned: false })
  }
  settleMatter(api, confirmation.id, { code: 'HYDSC' })
  contract.sts = 'START_SIGN'
}

function openSigning(api: Api, contract: Contract) {
  const expTime = Date.now() + LINK_LIFE
  contract.sts = 'SIGNING'
  api.deadlines.set('signing', contract.id, expTime)
  const matter = { title: '合约待签章', content: `「${contract.name}」等待您完成电子签章`, contentData: { contractId: contract.id }, expTime }
  for (const { id, userId, party } of signatoriesOf(api, contract.id)) {
    raiseTodo(api, { ...matter, code: 'THDQZ', businessGroup: id, userIds: [userId], spaceId: spaceIdOf(api, contract, party) })
  }
  tellChanged(api, contract.id)
}

/** The provider has refused the contract, or its links have run out. Party A can submit it again or return to editing. */
function giveBack(api: Api, contract: Contract, news: string) {
  for (const { id, userId, party } of signatoriesOf(api, contract.id)) {
    endMatter(api, id, NoticeStatus.EXPIRED)
    api.world.table('signatories').remove(id)
    if (party === 'PARTY_A') continue
    const content = `「${contract.name}」${news}，请等待甲方重新提签`
    sendNotice(api, { userId, templateType: 'HYQYGS', title: '电子签章未完成', content, contentData: { contractId: contract.id } })
  }
  awaitSubmission(api, contract, news)
  tellChanged(api, contract.id)
}

function sign(api: Api, signatory: Signatory) {
  const contract = getContract(api, signatory.contractId)
  signatory.hasSigned = true
  settleMatter(api, signatory.id)
  if (signatoriesOf(api, contract.id).some(({ hasSigned }) => !hasSigned)) return tellChanged(api, contract.id)
  api.deadlines.clear('signing', contract.id)
  signContract(api, contract)
}

function signingPage(api: Api) {
  const findSignatory = (token: string) => api.world.table('signatories').find(row => row.token === token)

  function draw(reply: FastifyReply, signatory?: Signatory) {
    reply.type('text/html; charset=utf-8').header('x-frame-options', 'DENY')
    if (!signatory) return reply.code(404).send(standInPage('电子签章', html`<p>签章链接已失效</p>`))
    const contract = getContract(api, signatory.contractId)
    const { party, legalName, hasSigned } = signatory
    const action = hasSigned ? html`<p role="status">签章完成，请返回沃垣汇</p>` : html`<form method="post"><button>确认签章</button></form>`
    return reply.send(standInPage('电子签章', html`<article><h3>${contract.name}</h3><p class="quiet">合同编号：${contract.contNo}</p>
      <p class="quiet">${partyTags[contract.type][party]}：${titleOf(api, contract, party)}</p><p class="quiet">签署人：${legalName}</p></article>${action}`))
  }

  api.server.get<{ Params: { token: string } }>('/h5/sign/:token', ({ params }, reply) => draw(reply, findSignatory(params.token)))
  api.server.post<{ Params: { token: string } }>('/h5/sign/:token', ({ params }, reply) => {
    api.deadlines.endDue()
    const signatory = findSignatory(params.token)
    if (signatory && !signatory.hasSigned && getContract(api, signatory.contractId).sts === 'SIGNING') sign(api, signatory)
    api.world.save()
    return draw(reply, signatory)
  })
}

export function signingProvider(api: Api): void {
  signingPage(api)
  api.deadlines.on('signing', {
    describe: id => `电子签章：${getContract(api, id).name}`,
    end: id => giveBack(api, getContract(api, id), '未在期限内签完，已签的章作废'),
  })

  const findButtons = (contract: Contract) => contract.sts === 'START_SIGN'
    ? [{ label: '受理', press: () => openSigning(api, contract) }, { label: '退回', press: () => giveBack(api, contract, '被签章服务商退回') }]
    : signatoriesOf(api, contract.id).filter(({ hasSigned }) => !hasSigned)
        .map(signatory => ({ label: `${partyTags[contract.type][signatory.party]}签章`, press: () => sign(api, signatory) }))

  api.standIns.add('电子签章服务商', () => api.world.table('contracts').filter(({ sts }) => sts === 'START_SIGN' || sts === 'SIGNING').map(contract => ({
    id: contract.id,
    title: contract.name,
    lines: signatoriesOf(api, contract.id).map(({ party, legalName, hasSigned }) => `${titleOf(api, contract, party)} ${legalName}：${hasSigned ? '已签章' : '未签章'}`),
    buttons: findButtons(contract),
  })))
}

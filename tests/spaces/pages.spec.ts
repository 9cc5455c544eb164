/*
 * Registers samples of the homes of the three kinds of space and of the pages around them:
 * structure, members, address book, creation, codes and the search for people. Three small
 * functions look up a demo space of each kind, and a sample either passes one of them on as it is
 * or takes the parts it needs. Pages that depend on no demo data get a plain object instead of a
 * function.
 */
import type { Backend } from '../../backend/server'
import { testPage } from '../samples'

/**
 * Builds the space and query that most of these pages share. The industry is sent as a list in
 * text form, so an `industryId` of 4 becomes `[4]`.
 */
function find({ space, node }: Backend['demo']['spaces']['storage']) {
  return { space: space.id, query: { spaceId: space.id, opeId: node.id, spaceType: space.kind, industryIdSet: `[${space.industryId}]` } }
}
const project = ({ demo }: Backend) => find(demo.spaces.storage)
const enterprise = ({ demo }: Backend) => find(demo.spaces.qiming)
const organisation = ({ demo }: Backend) => find(demo.spaces.alliance)

// The homes get the space without a query, so they have to find their place through the current
// space.
testPage('pages/space-details/space-details', 'project', backend => ({ space: project(backend).space }))
testPage('pages/space-details/space-details', 'enterprise', backend => ({ space: enterprise(backend).space }))
testPage('pages/space-details/space-details', 'organisation', backend => ({ space: organisation(backend).space }))
testPage('pages/space-details/structure-details', organisation)
testPage('pages/space-member/space-member', project)
testPage('pages/space-enterprise-quantity/space-enterprise-quantity', project)
testPage('pages/space-Joined-industy/space-Joined-industy', backend => ({ ...enterprise(backend), shows: '储能产业运营服务合约' }))
testPage('pages/address-book/ent-details', enterprise)
testPage('pages/address-book/org-details', organisation)
testPage('pages/create-digital-space/createspaceedit', { query: { type: 1 } })
// The later `query` replaces the one from `project` as a whole, so the page receives `spaceType`
// and nothing else.
testPage('pages/create-digital-space/create-space-success', backend => ({ ...project(backend), query: { spaceType: 1 } }))
testPage('pages/create-level-space/create-level-space', ({ demo }) => ({ space: demo.spaces.shanghai.space.id }))
// Here the query is merged, since the page needs the place of the space as well as `isFrom`.
testPage('pages/qrcode-page/qrcode-page', (backend) => {
  const { space, query } = project(backend)
  return { space, query: { ...query, isFrom: 1 }, shows: '临港储能电站二期建设' }
})
testPage('pages/group/space-card', backend => ({ ...enterprise(backend), query: { isFrom: 1 } }))
testPage('pages/group/find-user', { query: { source: '1', type: 'phone' } })
testPage('pages/group/find-user-info', { query: { source: '1', type: 'phone', content: '13800000003' }, shows: '林嘉树' })
testPage('pages/group/find-from-did', { query: { source: '1' } })
// Reads the `did` from the user table, so the sample keeps working if the demo data gives that
// user another one.
testPage('pages/group/find-from-scan', ({ api }) => ({ query: { did: api.world.table('users').get(3)!.did } }))

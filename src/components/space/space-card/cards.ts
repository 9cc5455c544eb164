/*
 * Describes the cards of organisation, project and enterprise spaces as data and creates the link
 * that shares a node. `findCardKind` picks the description by space type; its rows, figures and
 * tree then work on the loaded `SpaceCard`, from which each `open` takes the ids for its page.
 * `createShareLink` takes the same description, because a project's link carries one value more.
 */
import { ChannelType } from '@/api/channel'
import { insertQrRecord, QrType } from '@/api/qrCode'
import { SpaceType, type SpaceNode } from '@/api/space'
import { createJoinCode, type SpaceCard } from '@/api/spaceCard'
import { type Id } from '@/common/call'
import { appConfig } from '@/common/config'
import { DidLook } from '@/components/kit/kz-did/didLook'
import { openPage } from '@/platform/navigation'
import { toOrgTree } from '../org-tree/toOrgTree'

const { ORGANISATION, PROJECT, ENTERPRISE } = SpaceType

/**
 * The fields of `SpaceCard` that a figure or its note can show.
 */
type Count = 'memberCount' | 'managerCount' | 'entCount' | 'industryCount' | 'contractCount' | 'lowerContractCount'
interface Entry { open: (card: SpaceCard) => unknown }
interface Row extends Entry { name: string, icon: string }
/**
 * `open` is optional here, unlike in a `Row`: the contract figures of organisations and projects
 * have none and just show their count.
 */
interface Figure extends Partial<Entry> { name: string, count: Count, note?: { name: string, count: Count } }

/** How the cards of the three kinds of space differ. */
export interface CardKind {
  name: string
  colour: 'organisation' | 'project' | 'enterprise'
  didType: number
  /** Shows four tiles that explain the use of such a space. */
  hasTiles: boolean
  rows: Row[]
  /**
   * Gets the root of the tree from the card; it may be missing, so the result needs a check before
   * it is drawn.
   */
  tree?: { name: string, find: (card: SpaceCard) => SpaceNode | null | undefined }
  figures: Figure[]
  /** The word for the space when someone chooses in which capacity to join. Enterprises don't ask. */
  identityWord?: string
}

/**
 * The space type is fixed when the description is built, the rest is read from the card at the
 * tap. The card's `id` is what the pages call `spaceId`.
 */
const people = (spaceType: SpaceType): Figure => ({
  name: '成员人数',
  count: 'memberCount',
  note: { name: '治理人：', count: 'managerCount' },
  open: ({ id, opeId, roleKey }) => openPage('pages/space-member/space-member', { spaceType, roleKey, spaceId: id, opeId }),
})
const enterprises = (name: string, spaceType: SpaceType): Figure => ({
  name,
  count: 'entCount',
  open: ({ id }) => openPage('pages/space-enterprise-quantity/space-enterprise-quantity', { spaceId: id, spaceType }),
})
/**
 * Returns the handler, not the result of opening: `openRules(PROJECT)` in a row opens nothing
 * until it is called with a card.
 */
const openRules = (spaceType: SpaceType) => ({ id, opeId }: SpaceCard) =>
  openPage('pages/space-details/spaceRuleDetail', { isFormQrcode: 1, spaceId: id, opeId, spaceType })

const organisation: CardKind = {
  name: '组织数字空间',
  colour: 'organisation',
  didType: DidLook.ORGANISATION,
  hasTiles: true,
  rows: [
    {
      name: '组织信息',
      icon: 'ph-info',
      open: ({ id, opeId }) => openPage('pages/space-details/space-info', { spaceId: id, opeId, spaceType: ORGANISATION, isFrom: 'qrcode' }),
    },
    { name: '空间规则', icon: 'ph-scroll', open: openRules(ORGANISATION) },
  ],
  tree: { name: '组织关系', find: card => card.newOrgTreeResp },
  figures: [
    people(ORGANISATION),
    enterprises('企业数量', ORGANISATION),
    { name: '组织合约', count: 'contractCount', note: { name: '下级组织合约：', count: 'lowerContractCount' } },
  ],
  identityWord: '组织',
}

/**
 * Project nodes carry `proName` and `proState`, so `toOrgTree` converts them for the tree that
 * organisations use. A missing tree is passed on unconverted.
 */
const project: CardKind = {
  name: '项目数字空间',
  colour: 'project',
  didType: DidLook.PROJECT,
  hasTiles: true,
  rows: [{ name: '空间规则', icon: 'ph-scroll', open: openRules(PROJECT) }],
  tree: { name: '项目结构', find: card => card.newProTreeResp && toOrgTree(card.newProTreeResp) },
  figures: [people(PROJECT), enterprises('关联企业', PROJECT), { name: '合同合约', count: 'contractCount' }],
  identityWord: '项目',
}

/**
 * Has no `tree` and no `identityWord`, so code that works with all kinds must allow for their
 * absence.
 */
const enterprise: CardKind = {
  name: '企业数字空间',
  colour: 'enterprise',
  didType: DidLook.ENTERPRISE,
  hasTiles: false,
  rows: [
    {
      name: '企业信息',
      icon: 'ph-info',
      open: ({ id, opeId }) => openPage('pages/space-details/space-info', { spaceId: id, spaceType: ENTERPRISE, opeId, isFrom: 'qrcode' }),
    },
    {
      name: '空间规则',
      icon: 'ph-scroll',
      // Enterprise rules open on another page than those of the other two kinds, which is why
      // `openRules` isn't used.
      open: ({ id, opeId }) =>
        openPage('pages/space-details/space-rule', { spaceId: id, spaceType: ENTERPRISE, opeId, type: ChannelType.DISCUSSION, from: 'qrcode' }),
    },
  ],
  figures: [
    people(ENTERPRISE),
    {
      name: '关联产业',
      count: 'industryCount',
      // The set travels as JSON text: a set of 3 and 5 becomes `[3,5]`, a missing one `[]`.
      open: ({ id, opeId, industryIdSet }) => openPage('pages/space-Joined-industy/space-Joined-industy', { industryIdSet: JSON.stringify(industryIdSet ?? []), spaceId: id, opeId, spaceType: ENTERPRISE }),
    },
  ],
}

/**
 * Object keys are strings, so a type given as a number or as its string finds the same kind.
 * Anything else, undefined included, counts as a project.
 */
export const findCardKind = (spaceType: unknown): CardKind => ({ [ORGANISATION]: organisation, [ENTERPRISE]: enterprise })[String(spaceType)] ?? project

/**
 * The link with which others find a node of a space: the back end keeps what it stands for.
 * Other readers take the values as they are, so they are not encoded.
 */
export async function createShareLink(kind: CardKind, node: { spaceId?: Id, opeId?: Id }): Promise<string> {
  // Two requests follow one another: the first creates the code, the second stores the content
  // built from it. If either yields nothing, the result is an empty string, which callers must not
  // share as a link.
  const code = await createJoinCode(node)
  if (!code) return ''
  const content = `type=${QrType.SPACE}&isFrom=h5&qrCode=${code.qrCode}&spaceId=${code.spaceId}&opeId=${code.opeId}&spaceType=${code.spaceType}`
  // Kinds are compared by identity, so `kind` has to be the object from `findCardKind`; a copy of
  // the project kind would lose `rootOpeId`.
  const id = await insertQrRecord({ qrContent: kind === project ? `${content}&rootOpeId=${code.rootOpeId}` : content })
  // The link holds just the id of the stored record.
  return id ? `${appConfig.H5_URL}openApp?params=${id}` : ''
}

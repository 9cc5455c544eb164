import { SpaceState, SpaceType } from '@/api/space'
import { getEnterpriseInfo, getLinkedEnterprises, getOrgInfo, MAX_ALBUM_PICTURES, saveCertifiedInfo, saveOrgInfo, saveUnverifiedInfo } from '@/api/spaceInfo'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import type { Space } from '../spaces/records.ts'
import { Spaces } from '../spaces/spaces.ts'
import type { User } from '../users/records.ts'

const pictures = read.optional(read.list(read.object({ url: read.url }), MAX_ALBUM_PICTURES), [])
const introduction = read.words(100_000)

/** What a space tells about itself is open to everybody, like its card. Only its governors write it. */
export function infoCalls(api: Api): void {
  const organisationInfos = api.world.table('organisationInfos')
  const enterpriseInfos = api.world.table('enterpriseInfos')
  const spaces = new Spaces(api)

  function getGoverned(user: User, spaceId: number, kind: SpaceType): Space {
    const space = spaces.getSpace(spaceId)
    if (space.kind !== kind) throw new Refusal('数字空间类型不符')
    spaces.mustGovern(user, spaces.mainNodeOf(spaceId).id)
    return space
  }

  const linkedEnterprisesOf = (spaceId: number) => spaces.enterprisesOf(spaceId).map(({ enterprise, people }) => {
    const { id: entId, name } = spaces.mainNodeOf(enterprise.id)
    return { id: enterprise.id, entId, name, logo: enterprise.picture, memberCount: people.length }
  })

  api.answer(getLinkedEnterprises, { spaceId: read.id }, (user, { spaceId }) => {
    spaces.mustBeIn(user, spaceId)
    return linkedEnterprisesOf(spaceId)
  })

  api.answer(getOrgInfo, { spaceId: read.id }, (_user, { spaceId }) => {
    const info = organisationInfos.get(spaceId)
    if (!info) return null
    const { entId, entName, items } = info
    const operator = entId ? { entId, entName: spaces.getNode(entId).name, entLogo: spaces.spaceOf(entId).picture } : { entName }
    return { ...operator, customInformationItemList: items }
  })

  api.answer(saveOrgInfo, {
    spaceId: read.id,
    entId: read.optional(read.id),
    entName: read.optional(read.text(100)),
    customInformationItemList: read.optional(read.list(read.object({ title: read.words(8), content: read.words(200) })), []),
  }, (user, { spaceId, entId, entName, customInformationItemList: items }) => {
    getGoverned(user, spaceId, SpaceType.ORGANISATION)
    const isNewOperator = !!entId && entId !== organisationInfos.get(spaceId)?.entId
    if (isNewOperator && !linkedEnterprisesOf(spaceId).some(linked => linked.entId === entId)) throw new Refusal('该企业不是本组织的关联企业')
    organisationInfos.add({ id: spaceId, entId, entName, items })
  })

  api.answer(getEnterpriseInfo, { spaceId: read.id }, (_user, { spaceId }) => {
    const { address = '', album = [], honours = [] } = enterpriseInfos.get(spaceId) ?? {}
    return {
      address,
      spaceIntroduce: spaces.getSpace(spaceId).introduction,
      corporateAlbumList: album.map(url => ({ url })),
      corporateHonorsList: honours.map(url => ({ url })),
    }
  })

  api.answer(saveCertifiedInfo, {
    spaceId: read.id,
    address: read.words(200),
    spaceIntroduce: introduction,
    corporateAlbumList: pictures,
    corporateHonorsList: pictures,
  }, (user, { spaceId, address, spaceIntroduce, corporateAlbumList, corporateHonorsList }) => {
    const space = getGoverned(user, spaceId, SpaceType.ENTERPRISE)
    if (space.state !== SpaceState.NORMAL) throw new Refusal('企业尚未完成认证')
    space.introduction = spaceIntroduce
    enterpriseInfos.add({ id: spaceId, address, album: corporateAlbumList.map(({ url }) => url), honours: corporateHonorsList.map(({ url }) => url) })
  })

  api.answer(saveUnverifiedInfo, { spaceId: read.id, spaceIntroduce: introduction }, (user, { spaceId, spaceIntroduce }) => {
    getGoverned(user, spaceId, SpaceType.ENTERPRISE).introduction = spaceIntroduce
  })
}

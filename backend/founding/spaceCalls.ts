import { Capacity, createSpace, Role, SpaceState, SpaceType } from '@/api/space'
import { ToolCode } from '@/api/tool'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { toContent } from '../spaceInfo/toContent.ts'
import { checkIdentity, identityReaders } from '../spaces/identities.ts'
import type { Identity } from '../spaces/records.ts'
import { Spaces } from '../spaces/spaces.ts'
import { checkSpaceName, foundSpace, type Founding } from '../spaces/structure.ts'
import { mustHold } from '../tools/holdings.ts'
import type { User } from '../users/records.ts'

/** Founding a space, or a lower organisation below one. */
export function spaceCalls(api: Api): void {
  const spaces = new Spaces(api)

  interface Wish extends Partial<Identity> { spaceId?: number, industryId?: number }

  /** What each kind of space needs beside its name. Each refuses a wish that doesn't fit. */
  const foundings: Record<SpaceType, (user: User, wish: Wish) => Partial<Founding>> = {
    [SpaceType.ORGANISATION](user, { spaceId }) {
      const home = spaceId && spaces.homeOf(user.id, spaceId)
      if (!home || spaces.getSpace(spaceId).kind !== SpaceType.ORGANISATION) throw new Refusal('您不在该组织空间内')
      if (home.role !== Role.MANAGER) mustHold(api, user, home.nodeId, ToolCode.ORG_CREATE_SUB)
      return { parent: spaces.getNode(home.nodeId), industryId: spaces.getSpace(spaceId).industryId, identity: checkIdentity(api, user.id, home) }
    },
    [SpaceType.PROJECT](user, { industryId, isInternal, entId }) {
      if (!api.world.table('industries').get(industryId)) throw new Refusal('请选择所属产业生态')
      if (isInternal !== Capacity.NATURAL_PERSON && !entId) throw new Refusal('请选择您的身份')
      return { industryId, identity: checkIdentity(api, user.id, { isInternal, entId }) }
    },
    [SpaceType.ENTERPRISE]: () => ({ state: SpaceState.UNAUTHENTICATED }),
  }

  const newSpace = {
    spaceName: read.words(50),
    spaceType: read.oneOf(SpaceType),
    spaceId: read.optional(read.id),
    industryId: read.optional(read.id),
    ...identityReaders,
  }
  api.answer(createSpace, newSpace, (user, { spaceName: name, spaceType: kind, ...wish }) => {
    checkSpaceName(kind, name)
    const { space } = foundSpace(api, { ...foundings[kind](user, wish), userId: user.id, kind, name })
    return toContent(api, spaces.homeOf(user.id, space.id)!)
  })
}

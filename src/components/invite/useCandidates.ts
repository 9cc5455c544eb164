import { computed, ref, shallowRef, watch, type Ref } from 'vue'
import { findProjectUnits, getSimpleSpace, ProType, queryUser, type PlaceQuery, type ProjectUnit, type SimpleSpace } from '@/api/invite'
import { getUserIdentity, type UserIdentity } from '@/api/joining'
import { Capacity, getEnterprise, SpaceType } from '@/api/space'
import { useRecord } from '@/composables/useRecord'
import { inviteStore } from '@/store/inviteStore'
import { ListType, type PickerSetup } from '@/utils/inviteOpeners'

/** The space whose people are listed, and the work units into which a project's list is divided. */
interface Place { card?: SimpleSpace | null, units: ProjectUnit[] }

const toCard = (identity: UserIdentity | null): SimpleSpace | null =>
  identity && { ...identity, spaceName: identity.spaceName || identity.name, spaceImg: identity.logo }

async function loadCard(type: ListType): Promise<SimpleSpace | null> {
  const { spaceId, opeId, entId } = inviteStore.inviteInfo
  if (type === ListType.FRIENDS) return null
  if (type === ListType.PARTY_ENTERPRISE) {
    const enterprise = await getEnterprise({ entId: entId! })
    return toCard(await getUserIdentity({ spaceId: enterprise.spaceId, opeId: enterprise.id }))
  }
  return type === ListType.OWN_ENTERPRISE && opeId ? toCard(await getUserIdentity({ spaceId: spaceId!, opeId })) : getSimpleSpace({ spaceId: spaceId! })
}

async function loadUnits(type: ListType): Promise<ProjectUnit[]> {
  if (type !== ListType.PROJECT && type !== ListType.PARTY_A_GROUP) return []
  const units = await findProjectUnits({ spaceId: inviteStore.inviteInfo.spaceId! }) ?? []
  return units.filter(({ proType }) => type === ListType.PROJECT || proType === ProType.PARTY_A)
}

async function loadPlace(type: ListType): Promise<Place> {
  const [card, units] = await Promise.all([loadCard(type), loadUnits(type)])
  return { card, units }
}

function toQuery({ variant, type, isOrgPosition }: PickerSetup, { card }: Place, unitId?: number): PlaceQuery {
  const { inviteInfo, inviteIdentity: { spaceType, partyType, contractOrSpace, isPostContract } } = inviteStore
  const isForContract = contractOrSpace === 'contract'
  const isEnterpriseList = variant === SpaceType.ENTERPRISE || type === ListType.OWN_ENTERPRISE
  const isForEmployees = variant === SpaceType.ENTERPRISE && isForContract && isPostContract && type !== ListType.FRIENDS && !isOrgPosition
  return {
    selectType: type === ListType.FRIENDS ? 'FRIEND' : 'SPACE',
    spaceType: isEnterpriseList ? SpaceType.ENTERPRISE : spaceType,
    spaceId: (isEnterpriseList && card?.spaceId) || inviteInfo.spaceId,
    opeId: unitId ?? inviteInfo.opeId,
    opeSpaceType: spaceType,
    partyType,
    joinTargetType: isForContract ? 'JOIN_TO_CONTRACT' : 'JION_TO_SPACE',
    contractId: isForContract ? inviteInfo.contractId : undefined,
    isInternal: isForEmployees ? Capacity.EMPLOYEE : undefined,
  }
}

/** The people whom a picker offers. Only the answer for the newest opening and tab is kept, so no list shows under another heading. */
export function useCandidates(setup: Ref<PickerSetup>) {
  const place = shallowRef<Place>()
  const unitId = ref<number>()
  const limitedNumber = ref(1)

  const { record, frame, reload } = useRecord(async () => {
    const asked = setup.value
    const found = place.value ?? await loadPlace(asked.type)
    const unit = unitId.value ?? found.units[0]?.id
    const reply = asked.type === ListType.PARTY_A_GROUP && !unit ? null : await queryUser(toQuery(asked, found, unit))
    return { found, unit, people: reply?.queryUserList ?? [], room: reply?.ableJoinMemberCount ?? 1 }
  })

  watch(record, (loaded) => {
    if (!loaded) return
    place.value = loaded.found
    unitId.value = loaded.unit
    limitedNumber.value = inviteStore.inviteIdentity.userTag === 'USER' ? loaded.room : 1
  })

  function showUnit(id?: number) {
    unitId.value = id
    record.value = undefined
    void reload()
  }

  function start() {
    place.value = undefined
    showUnit()
  }

  return { place, unitId, limitedNumber, candidates: computed(() => record.value?.people ?? []), frame, start, showUnit }
}

import { computed, watch } from 'vue'
import { getContractBaseInfo, type ContractInfo, type ContractType } from '@/api/contract'
import { getButtonPermissions, memberTags, type ButtonCode } from '@/api/contractMember'
import { getSubject } from '@/api/contractModule'
import { useContractRecord } from '@/composables/useContractRecord'
import { usePage, useQuery } from '@/platform/navigation'
import { setStorage } from '@/platform/storage'
import { contractStore } from '@/store/contractStore'
import type { Standing } from './controls'
import { getViewerRole } from './viewerRole'

/** The avatars read the codes from the storage, so they are stored before the members are shown. */
async function loadPermissions({ contType }: ContractInfo): Promise<ButtonCode[]> {
  const identityTypes = memberTags.filter(tag => contractStore.currentPeopleInfo.memberTagList?.includes(tag))
  const reply = await getButtonPermissions({ pageCode: 'channel-member-manage', contractType: contType, identityTypes }).catch(() => null)
  const codes = reply?.buttons?.map(({ buttonCode }) => buttonCode) ?? []
  setStorage('userPermissions', JSON.stringify(codes))
  return codes
}

/** The people of the page's contract, and the viewer's standing among them. Both follow what the others do. */
export function useMembers(kind: ContractType) {
  const page = usePage()
  const { contractId } = useQuery<'pages/group/channel-member'>()
  const { contract, record, frame, reload } = useContractRecord(contractId, async (opened) => {
    const { id } = opened
    const [subject, flags, permissions] = await Promise.all([
      getSubject({ contractId: id, moduleType: 'SUBJECT' }),
      // Without the flags the members still show, and the controls that depend on the contract's state stay hidden.
      getContractBaseInfo({ id }).catch(() => undefined),
      kind === 'CONT_ENT_JOB' ? loadPermissions(opened) : undefined,
    ])
    return { subject, signedFlag: flags?.signedFlag, sts: flags?.sts, permissions }
  })

  const standing = computed<Standing>(() => {
    const { signedFlag, sts, permissions } = record.value ?? {}
    return { kind, signedFlag, sts, permissions, role: record.value && getViewerRole(kind, contractStore.currentPeopleInfo.memberTagList) }
  })

  watch([() => contractStore.allModuleData.SUBJECT, () => contractStore.contractObj.sts], () => {
    if (page.isShown && contract.value) void reload()
  })

  return { contract, subject: computed(() => record.value?.subject), standing, frame, reload }
}

import { computed, watch } from 'vue'
import { ConfirmStep, getSignInfo, getSigningVote, getSignUrl } from '@/api/contractSigning'
import { tryTwice } from '@/common/catchingUp'
import { isSame } from '@/common/isSame'
import { useRecord } from '@/composables/useRecord'
import { contractStore } from '@/store/contractStore'
import type { SigningStanding } from './footerBlocks'

async function getSigning(id: string) {
  const signInfo = await getSignInfo({ id })
  const isPending = signInfo?.sts === 'PENDING'
  const own = [signInfo?.partyASignatory, signInfo?.partyBSignatory].find(signatory => isSame(signatory?.userId, contractStore.currentPeopleInfo.id))
  const link = isPending && own ? await getSignUrl({ signatoryItemId: own.id }) : undefined
  return { isPending, signUrl: link?.shortUrl }
}

/** Nobody can change the text while a vote on it runs. Loaded after the vote, it is surely the one that the user is asked to confirm. */
async function getVote(id: string) {
  const vote = await getSigningVote({ id })
  if (vote?.confirmMeInfo?.sts === 'PROCESSING') {
    await Promise.all(contractStore.contractObj.contractModuleList.map(module => tryTwice(() => contractStore.loadContent(module.id, module.moduleType))))
  }
  return vote ?? undefined
}

/** How far the open contract's confirmation or its signing at the provider is. It is asked anew with every load of the contract. */
export function useSigningState() {
  const isShown = computed(() => contractStore.isAgent || contractStore.isInitiator)

  const { record, failed, reload } = useRecord(async () => {
    const { openId: id, contractObj: { sts } } = contractStore
    if (isShown.value && sts === 'CONFIRMING') return { vote: await getVote(id) }
    if (contractStore.isAgent && sts === 'SIGNING') return { signing: await getSigning(id) }
    return {}
  })
  watch([() => contractStore.contractObj, isShown], () => void reload(), { immediate: true })
  watch(record, (state) => {
    const [before, now] = [contractStore.voteInfo, state?.vote].map(vote => vote?.confirmMeInfo?.id)
    contractStore.voteInfo = state?.vote
    // While the phone slept, the other party has taken the confirmation back and put another text to signature.
    if (before && now && before !== now) contractStore.news = { step: ConfirmStep.SUBMITTED }
  })

  const standing = computed<SigningStanding>(() => {
    const { contractObj: { sts, contType }, currentPeopleInfo, isAgent, voteInfo: vote } = contractStore
    const seat = isAgent ? currentPeopleInfo.partyType : undefined
    return { sts, contType, seat, ownAnswer: vote?.confirmMeInfo?.sts, partybSts: vote?.partybSts, isSignPending: record.value?.signing?.isPending }
  })

  return { isShown, standing, signUrl: computed(() => record.value?.signing?.signUrl), failed, reload }
}

import { computed, reactive, ref } from 'vue'
import { getBusiness, orderBusiness, type BusinessOrder, type MerchantBusiness } from '@/api/merchantBusiness'
import type { Id } from '@/common/call'
import { useAction } from '@/composables/useAction'
import { useDelayedStep } from '@/composables/useTimers'
import { showToast } from '@/platform/feedback'
import { openOrReturn } from '@/utils/openOrReturn'

interface Options {
  /** The page that shows the state of the business. */
  linkTo: (id: Id) => string
  /** Shown for two seconds before the form leaves. */
  successText?: string
}

/** What the forms of the receiving businesses share: the application that is being corrected, and the one request that files it. */
export function useBusinessOrder(query: Pick<BusinessOrder, 'id' | 'merchantId' | 'industryId'>, { linkTo, successText }: Options) {
  const { merchantId, industryId } = query
  // A link from outside may spell a missing id out.
  const id = ['', 'null', 'undefined'].includes(String(query.id).trim()) ? undefined : query.id
  const isFiled = ref(false)
  const later = useDelayedStep()

  const loadFormer = async (): Promise<MerchantBusiness | undefined> => id ? getBusiness({ id }) : undefined

  const send = useAction(async (order: Omit<BusinessOrder, 'merchantId' | 'industryId'>) => {
    if (isFiled.value) return
    const filedId = await orderBusiness({ ...order, merchantId, industryId })
    isFiled.value = true
    if (successText) showToast(successText, { icon: 'success', duration: 2000 })
    // The form must leave the stack, or going back would offer the same order again.
    later(successText ? 2000 : 0, () => void openOrReturn(linkTo(filedId), 'replace'))
  })

  return reactive({ id, loadFormer, send: send.run, isSending: computed(() => send.isRunning || isFiled.value) })
}

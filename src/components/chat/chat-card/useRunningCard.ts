import { computed, ref, shallowRef } from 'vue'
import { getServerTime } from '@/api/message'
import { readTime, timeUntil } from '@/common/date'
import { logFault } from '@/common/failures'
import { onShow } from '@/platform/navigation'
import type { ArchivedMessage } from '@/store/chatArchive'

interface Rules<Card, Field extends keyof Card> {
  /** The card's status field, and its values for running and for ended. */
  field: Field
  running: Card[Field]
  ended: Card[Field]
  /** The card's field with the end time, which some back ends leave empty. */
  endTime: keyof Card
  /** Asks the back end whether the matter has ended. For a card that shows how it ended, the answer is the card's new fields. */
  hasEnded: (card: Card) => Promise<boolean | Partial<Card>>
  /** Set for a matter that can end before its time, so that the back end is asked before the time decides. */
  isAskedFirst?: boolean
  onEnd?: () => void
}

/** Writes a card's new state into the stored message, so that it is still known when the chat is opened again. */
export function writeCard<Card>(message: ArchivedMessage, card: Card): void {
  message.content = JSON.stringify(card)
}

/**
 * A card about something that runs until a moment of the server's clock. Once it has ended it never runs again.
 * Until the server's time is known nothing counts down: a slow network must not end a vote.
 */
export function useRunningCard<Card extends object, Field extends keyof Card>(getMessage: () => ArchivedMessage, rules: Rules<Card, Field>) {
  const { field, running, ended, endTime, hasEnded, isAskedFirst, onEnd } = rules
  const endedCard = shallowRef<Card>()
  const card = computed<Card>(() => endedCard.value ?? JSON.parse(getMessage().content))
  const status = computed(() => card.value[field])
  const isRunning = computed(() => status.value === running)
  const remainingTime = ref(0)

  function end(fields?: Partial<Card>) {
    if (!isRunning.value) return
    endedCard.value = { ...card.value, [field]: ended, ...fields }
    writeCard(getMessage(), endedCard.value)
    onEnd?.()
  }

  async function check() {
    if (!isRunning.value) return
    const answer = await hasEnded(card.value)
    if (answer) end(answer === true ? {} : answer)
  }

  async function endInTime() {
    if (isAskedFirst) await check()
    end()
  }

  async function start() {
    const moment = readTime(card.value[endTime] as string)
    // Without an answer the time still counts down.
    if (isAskedFirst || !moment) await check().catch(() => {})
    if (!isRunning.value || !moment) return
    remainingTime.value = timeUntil(moment, readTime(await getServerTime()))
    if (!remainingTime.value) await endInTime()
  }

  /** Nobody has asked for it, so after a failure the card just stays as it is. */
  const quietly = (work: () => Promise<void>) => () => void work().catch(logFault)
  quietly(start)()
  // Somebody may have answered since, which a refusal tells too.
  onShow((isRenewal) => {
    if (isRenewal) quietly(check)()
  })

  /** The props for `<running-card>`. */
  const state = computed(() => ({
    isRunning: isRunning.value,
    remainingTime: remainingTime.value,
    onFinish: quietly(endInTime),
  }))

  return { card, status, isRunning, state, check, recheck: quietly(check) }
}

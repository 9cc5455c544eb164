import { ref } from 'vue'
import { useTimers } from './useTimers'

/** Asks for a verification code and counts the seconds until the next one may be asked for. */
export function useSmsCode() {
  const codeTime = ref(0)
  const isSending = ref(false)
  const isSent = ref(false)
  const { every, stop } = useTimers()
  let countdown = 0
  let asked = 0

  /** Forgets the code that was requested before. */
  function reset() {
    asked++
    stop(countdown)
    codeTime.value = 0
    isSending.value = isSent.value = false
  }

  function startCountdown() {
    stop(countdown)
    codeTime.value = 60
    // The seconds are read from the clock, since the phone stops timers while the user reads the code elsewhere.
    const end = Date.now() + 60_000
    countdown = every(1000, () => {
      codeTime.value = Math.round((end - Date.now()) / 1000)
      if (codeTime.value <= 0) stop(countdown)
    })
  }

  async function send(request: () => Promise<unknown>) {
    if (isSending.value) return
    isSending.value = true
    const own = asked
    try {
      await request()
    }
    finally {
      if (own === asked) isSending.value = false
    }
    if (own !== asked) return
    isSent.value = true
    startCountdown()
  }

  return { codeTime, isSending, isSent, send, startCountdown, reset }
}

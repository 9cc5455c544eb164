import { expect, test, vi } from 'vitest'
import { ref } from 'vue'
import { useSavedSwitch } from './useSavedSwitch'

test('changes go out one after another, and a refused one leaves the last saved value', async () => {
  const saved = ref(false)
  const requests: { isOn: boolean, accept: () => void, refuse: (reason: unknown) => void }[] = []
  const isOn = useSavedSwitch(() => saved.value, async (isOn) => {
    await new Promise<void>((accept, refuse) => requests.push({ isOn, accept, refuse }))
    saved.value = isOn
  })

  isOn.value = true
  isOn.value = false
  await vi.waitFor(() => expect(requests.map(request => request.isOn)).toEqual([true]))
  requests[0]!.accept()
  await vi.waitFor(() => expect(requests.map(request => request.isOn)).toEqual([true, false]))
  expect(isOn.value).toBe(false)
  requests[1]!.refuse({ code: 5000 })
  await vi.waitFor(() => expect(isOn.value).toBe(true))
})

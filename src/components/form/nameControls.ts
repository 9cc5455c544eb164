import { getCurrentInstance, onMounted } from 'vue'

/** Vant has no way to name the handle of a slider or the stars of a rating, so a screen reader would find them nameless. */
export function nameControls(role: string, toName: (index: number) => string): void {
  const { proxy } = getCurrentInstance()!
  onMounted(() => {
    const controls = (proxy!.$el as Element).querySelectorAll(`[role=${role}]`)
    controls.forEach((control, index) => control.setAttribute('aria-label', toName(index)))
  })
}

import type { Directive } from 'vue'
import { getStorage } from '@/platform/storage'

/** The codes that the back end granted the user, kept as a JSON text. */
export function getPermissions(): string[] {
  try {
    const codes = JSON.parse(String(getStorage('userPermissions')))
    return Array.isArray(codes) ? codes : []
  }
  catch {
    return []
  }
}

/** `v-has-permi="['quit_channel']"` hides an element from a user who holds none of the codes. It is checked only once. */
export const hasPermi: Directive<HTMLElement, string[]> = {
  mounted(element, { value }) {
    if (!Array.isArray(value) || !value.length) throw new Error('请设置操作权限标签["xxx"]格式')
    const permissions = getPermissions()
    element.hidden = !value.some(code => permissions.includes(code))
  },
}

declare module 'vue' {
  interface GlobalDirectives { vHasPermi: typeof hasPermi }
}

import { computed, shallowReactive, shallowRef } from 'vue'

/** Short messages over every page, which `feedback-layer` draws. They survive navigation, except for the loading indicator. */

export interface Toast { text: string, icon?: 'success' | 'fail' | 'loading' }
export interface Modal { title?: string, content?: string, confirmText: string, cancelText?: string, answer: (isConfirmed: boolean) => void }
export interface Sheet { id: symbol, title?: string, items: string[], answer: (index: number) => void }

/** Toasts and the loading indicator share one slot, so the newest replaces the one before. */
export const toast = shallowRef<Toast | null>(null)
export const modals = shallowReactive<Modal[]>([])
/** The first one is open. Two changes that are saved at once can each have a question. */
export const sheets = shallowReactive<Sheet[]>([])
export const sheet = computed(() => sheets[0])

let timer = 0

function show(value: Toast, duration?: number) {
  clearTimeout(timer)
  toast.value = value
  if (duration) timer = window.setTimeout(() => { toast.value = null }, duration)
}

export function showToast(text: string, { icon, duration = 1500 }: { icon?: 'success' | 'fail', duration?: number } = {}): void {
  show({ text, icon }, duration)
}

/** Use this only while the whole page has to wait. Otherwise the tapped button shows its own spinner. It goes when the user leaves the page. */
export const showLoading = (text = '加载中...'): void => show({ text, icon: 'loading' })

export function hideLoading(): void {
  if (toast.value?.icon === 'loading') toast.value = null
}

/** A system-style confirmation. Resolves with true if the user confirms. */
export function showModal(options: { title?: string, content?: string, showCancel?: boolean, confirmText?: string, cancelText?: string }): Promise<boolean> {
  const { showCancel = true, confirmText = '确定', cancelText = '取消', ...texts } = options
  return new Promise((resolve) => {
    const modal: Modal = {
      ...texts,
      confirmText,
      cancelText: showCancel ? cancelText : undefined,
      answer(isConfirmed) {
        modals.splice(modals.indexOf(modal), 1)
        resolve(isConfirmed)
      },
    }
    modals.push(modal)
  })
}

/** The index of the chosen line, -1 when the sheet was closed. */
export function showActionSheet(items: string[], title?: string): Promise<number> {
  return new Promise((resolve) => {
    const own: Sheet = {
      id: Symbol(),
      title,
      items,
      answer(index) {
        sheets.splice(sheets.indexOf(own), 1)
        resolve(index)
      },
    }
    sheets.push(own)
  })
}

/** For the end of a login: nobody else may answer what its user was asked, so those who have asked wait for ever. */
export function dropQuestions(): void {
  modals.length = sheets.length = 0
}

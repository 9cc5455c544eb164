import { useAction } from '@/composables/useAction'
import { copyText } from '@/platform/clipboard'
import { showToast } from '@/platform/feedback'
import { saveImage } from '@/platform/media'

/** How a page tells, in place of the usual toasts, that the picture could not be made or that the album didn't take it. */
export interface SavingFailures { onNotDrawn?: () => void, onNotSaved?: () => void }

/** The two ways to pass a card on: as a picture whose QR code holds `code`, and as a link. */
export function useSharing({ onNotDrawn = () => showToast('生成图片失败'), onNotSaved }: SavingFailures = {}) {
  const save = useAction(async (card: HTMLElement, code: string) => {
    const { drawWithCode } = await import('@/platform/drawWithCode')
    const picture = await drawWithCode(card, code).catch(reason => console.error('at composables/useSharing:', reason))
    if (picture) await saveImage(picture, onNotSaved)
    else onNotDrawn()
  })
  const copy = useAction((link: string) => copyText(link, '复制成功', { icon: 'success' }))
  return { save, copy }
}

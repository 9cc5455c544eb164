import { permissionTexts } from '../../app.json'
import { openView } from './view'
import TopMessage from './views/top-message.vue'

const titles = { camera: '相机权限使用说明', microphone: '麦克风权限使用说明' }

/** Covers the screen with an explanation until it is closed. */
export const showTopMessage = (title: string, text: string): { close: () => void } => openView(TopMessage, { title, text })

/** While the system's permission prompt is open, the screen behind it explains what the permission is for. */
export async function askWithReason<Answer>(permission: keyof typeof titles, ask: () => Promise<Answer>): Promise<Answer> {
  let message: { close: () => void } | undefined
  // The explanation is delayed, because a permission that was decided before is answered at once.
  const timer = setTimeout(() => { message = showTopMessage(titles[permission], permissionTexts[permission]) }, 500)
  try {
    return await ask()
  }
  finally {
    clearTimeout(timer)
    message?.close()
  }
}

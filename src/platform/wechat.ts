/** WeChat is an optional service (the plugin @capgo/capacitor-wechat, with the app's id there). */
import { findPlugin } from './system'

interface CapacitorWechat {
  isInstalled: () => Promise<{ installed: boolean }>
  share: (options: object) => Promise<void>
  openMiniProgram: (options: { username: string, path: string, type: number }) => Promise<unknown>
}

const plugin = findPlugin<CapacitorWechat>('CapacitorWechat')

export const canShareToWechat = !!plugin
export const isWechatInstalled = async (): Promise<boolean> => (await plugin?.isInstalled())?.installed ?? false

/** To a chat or to the moments of all friends. */
export type WechatScene = 'WXSceneSession' | 'WXSceneTimeline'
const scenes = { WXSceneSession: 0, WXSceneTimeline: 1 }

export interface WechatCard { title: string, summary: string, href: string, imageUrl: string }

function reachWechat(): CapacitorWechat {
  if (!plugin) throw new Error('没有微信服务')
  return plugin
}

export async function sendCard(scene: WechatScene, { title, summary, href, imageUrl }: WechatCard): Promise<void> {
  await reachWechat().share({ scene: scenes[scene], type: 'link', title, description: summary, link: href, thumbUrl: imageUrl })
}

export async function sendPicture(scene: WechatScene, imageUrl: string): Promise<void> {
  await reachWechat().share({ scene: scenes[scene], type: 'image', imageUrl })
}

/** `edition` is 0 for the released version, 1 for development and 2 for the preview. */
export async function openMiniProgram(id: string, path: string, edition: 0 | 1 | 2): Promise<void> {
  await reachWechat().openMiniProgram({ username: id, path, type: edition })
}

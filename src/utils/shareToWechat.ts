import { showToast } from '@/platform/feedback'
import { addQuery } from '@/platform/query'
import { systemName } from '@/platform/system'
import { isWechatInstalled, sendCard, sendPicture, type WechatCard, type WechatScene } from '@/platform/wechat'

/** WeChat on iOS refuses large pictures, so the file store is asked for a small JPEG. */
function toSharedPicture(url: string): string {
  return systemName === 'ios' ? addQuery(url, 'x-oss-process=image/format,jpg/resize,w_500') : url
}

/** Sends a link card, or with `isPicture` the picture alone. A failure ends in a toast. */
export async function shareToWechat(options: Partial<WechatCard> & { scene?: WechatScene, isPicture?: boolean }): Promise<void> {
  const { scene = 'WXSceneSession', isPicture, title = '', summary = '', href = '' } = options
  if (!await isWechatInstalled()) return showToast('未安装微信客户端')
  const imageUrl = toSharedPicture(options.imageUrl ?? '')
  try {
    await (isPicture ? sendPicture(scene, imageUrl) : sendCard(scene, { title, summary, href, imageUrl }))
  }
  catch (reason) {
    console.error('at utils/shareToWechat: 分享失败:', reason)
    showToast('分享失败')
  }
}

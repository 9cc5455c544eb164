/**
 * Defines two ordered menus of share choices, one for a link and one for a poster picture. Both
 * spread the same label and icon for WeChat and Moments into their entries, so a change there
 * shows in both menus.
 */
export interface ShareOption<Type extends string> { type: Type, label: string, icon: string }

export const wechatLook = { label: '微信', icon: 'ph-wechat-logo-fill text-success' }
export const momentsLook = { label: '朋友圈', icon: 'ph-aperture-fill text-success' }

export type ShareChoice = 'wechat' | 'moments' | 'generate' | 'copy' | 'complaint' | 'wechatImg' | 'momentsImg' | 'save'

export const linkOptions: ShareOption<ShareChoice>[] = [
  { type: 'wechat', ...wechatLook },
  { type: 'moments', ...momentsLook },
  { type: 'generate', label: '生成图片', icon: 'ph-image' },
  { type: 'copy', label: '复制链接', icon: 'ph-link' },
  { type: 'complaint', label: '投诉', icon: 'ph-warning' },
]

/**
 * The first two entries look the same as in `linkOptions`; only `type` tells them apart.
 */
export const posterOptions: ShareOption<ShareChoice>[] = [
  { type: 'wechatImg', ...wechatLook },
  { type: 'momentsImg', ...momentsLook },
  { type: 'save', label: '保存图片', icon: 'ph-download-simple' },
]

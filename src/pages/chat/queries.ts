import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/chat/chat-box': {
      chatIdx: number
      scene: number
      /** The contract's id. */
      id?: Id
      channelId?: Id
      subType?: Id
      contractType?: string
      sceneStatus?: string | number
      discussStatus?: number
      /** Which view of a contract shows first, of `ContractTab`. */
      tab?: number
      fromPage?: 'trading_opportunity' | 'discussionTool'
    }
    'pages/chat/chat-box-biz': { chatIdx: number, scene?: number, bizType?: number, proInvateType?: number }
    'pages/chat/chat-box-consulting': { chatIdx: number, scene?: number, proInvateType?: number, isFirstChat?: 1 }
    'pages/chat/chat-history': { chatIdx: number, order?: number }
    'pages/chat/chat-history-file': { chatIdx: number }
    'pages/chat/chat-history-image': { chatIdx: number }
    'pages/chat/chat-private': { chatIdx: number }
    'pages/chat/chat-pro-consulting': { id?: Id, title?: string, pageCode?: string }
    'pages/chat/chat-system-content': { order: number }
  }
}

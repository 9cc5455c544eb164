import type { Id } from '@/common/call'
import type { ChatKey } from '@/store/chat'
import type { ContractOpening } from '@/utils/openChat'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/chat/chat-box': ChatKey & ContractOpening
    'pages/chat/chat-box-biz': ChatKey & { proInvateType?: number }
    'pages/chat/chat-box-consulting': ChatKey & { proInvateType?: number }
    'pages/chat/chat-history': ChatKey & { order?: number }
    'pages/chat/chat-history-file': ChatKey
    'pages/chat/chat-history-image': ChatKey
    'pages/chat/chat-private': ChatKey
    'pages/chat/chat-pro-consulting': { id?: Id, title?: string, pageCode?: string }
    'pages/chat/chat-system-content': { order: number }
  }
}

/*
 * Types the queries of the message lists. All need an id and a title; only the general list also
 * takes a `pageCode`, the category by which `findKind` chooses its table.
 */
import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/message-item/message-item': { id: Id, title: string, pageCode: string }
    'pages/message-item/message-item-circle': { id: Id, title: string }
    'pages/message-item/message-item-form': { id: Id, title: string }
    'pages/message-item/message-item-score': { id: Id, title: string }
    'pages/message-item/message-item-vote': { id: Id, title: string }
  }
}

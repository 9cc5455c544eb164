import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/backlog/backlog': { spaceId?: Id, categoryId?: Id, status?: number }
    'pages/backlog/overdue-list': { spaceId?: Id }
  }
}

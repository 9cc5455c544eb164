import { getSpaceTodos, TodoCategoryId, TodoStatus } from '@/api/todo'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { findTodos, type TodoFilter } from './todos.ts'

const { TASK, VOTE, CHECK, APPROVAL, SCORING } = TodoCategoryId

export function todoCalls(api: Api): void {
  api.answer(getSpaceTodos, { spaceId: read.id }, (user, { spaceId }) => {
    const count = (filter: Partial<TodoFilter>) => findTodos(api, { userId: user.id, spaceId, isOpen: true, ...filter }).length
    return {
      expTaskCount: count({ status: TodoStatus.OVERDUE }),
      taskCount: count({ categoryId: TASK }),
      unVoteCount: count({ categoryId: VOTE }),
      unCheckCount: count({ categoryId: CHECK }),
      unApprovalCount: count({ categoryId: APPROVAL }),
      unScoringCount: count({ categoryId: SCORING }),
      taskCategoryId: TASK,
      voteCategoryId: VOTE,
      checkCategoryId: CHECK,
      approvalId: APPROVAL,
      scoringId: SCORING,
    }
  })
}

import { CircleRole } from '@/api/circle'
import { PostType, type CirclePost } from '@/api/circlePost'

export type PostAction = 'essence' | 'top' | 'edit' | 'delete'

/** The lines of a post's menu for someone who has this role in the circle. */
export function menuOf(
  post: Pick<CirclePost, 'postType' | 'isTop' | 'isEssence'>,
  role: CircleRole | undefined,
  isAuthor: boolean,
): { action: PostAction, label: string }[] {
  const isManager = role === CircleRole.MANAGER
  const isPost = post.postType === PostType.POST
  const isOwn = isAuthor && !!role
  const lines = [
    { action: 'essence', label: post.isEssence ? '取消精选' : '设为精选', isOffered: isManager },
    { action: 'top', label: post.isTop ? '取消置顶' : '置顶', isOffered: isManager },
    { action: 'edit', label: '修改', isOffered: isPost && isOwn },
    { action: 'delete', label: '删除', isOffered: isPost && (isOwn || isManager) },
  ] as const
  return lines.filter(({ isOffered }) => isOffered)
}

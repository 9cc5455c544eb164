import type { Flag } from '@/api/contract'
import { savePostRules, type PostRule } from '@/api/contractModule'
import { saveModule } from '@/store/contractSaves'

/** With "N" the module is emptied and hidden. The others hide it only when that has succeeded. */
export const updatePostRule = (change: (rules: PostRule[]) => PostRule[], showFlag: Flag = 'Y'): Promise<void> => saveModule({
  moduleType: 'POST_RULE',
  change: ({ postRuleModuleList, showFlag: isShown }) => ({ postRuleModuleList: change(isShown === 'N' ? [] : postRuleModuleList ?? []), showFlag }),
  send: changed => savePostRules(changed),
})

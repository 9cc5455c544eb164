/*
 * Makes four users friends and then files two friend requests: one that is turned down two hours
 * after it was made (50 and 48 hours ago), and one to gu that gets no answer here.
 */
import { befriend } from '../contacts/friends.ts'
import { askForFriendship, reject } from '../contacts/requests.ts'
import type { Api } from '../core/api.ts'
import { happened } from '../core/happened.ts'
import type { Demo } from './index.ts'

/** Who is friends with whom, and who has asked to be. */
export function seedContacts(api: Api, demo: Demo) {
  const { gu, zhou, lin, wang, chen, zhao } = demo.users
  for (const friend of [zhou, lin, wang]) befriend(api, gu.id, friend.id)
  befriend(api, zhou.id, lin.id)

  const rejectedRequest = happened(50, () => askForFriendship(api, gu, zhao.id, ''))
  happened(48, () => reject(api, rejectedRequest))
  const waitingRequest = happened(3, () => askForFriendship(api, chen, gu.id, '储能论坛上见过，想请教并网流程'))
  return { waitingRequest, rejectedRequest }
}

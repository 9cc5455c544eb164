import { AuthStatus, Sex } from '@/api/user'
import type { LoginInfo } from '@/common/login'
import type { Api } from '../core/api.ts'
import { openLogin } from '../users/logins.ts'
import { toPassword } from '../users/passwords.ts'
import type { Password, User } from '../users/records.ts'
import { addUser } from '../users/users.ts'

/** The login password and the security password of every demo person. */
export const demoPassword = 'woyuan123'

const qiming = '上海启明储能科技有限公司'
const hengyue = '苏州恒岳电气有限公司'

/** Those who work for an enterprise have passed the real-name check. */
const people = {
  gu: { id: 1, phoneNo: '13800000001', name: '顾明远', sex: Sex.MALE, head: 'man', entName: qiming },
  zhou: { id: 2, phoneNo: '13800000002', name: '周雅宁', sex: Sex.FEMALE, head: 'woman', entName: qiming },
  lin: { id: 3, phoneNo: '13800000003', name: '林嘉树', sex: Sex.MALE, head: '', entName: hengyue },
  wang: { id: 4, phoneNo: '13800000004', name: '王启明', sex: Sex.MALE, head: 'ridge', entName: hengyue },
  chen: { id: 5, phoneNo: '13800000005', name: '陈思雨', sex: Sex.FEMALE, head: 'leaf', entName: '' },
  zhao: { id: 6, phoneNo: '13800000006', name: '赵一航', sex: Sex.MALE, head: '', entName: '' },
}
export const demoPeople = Object.values(people)

/** Signs a demo person in for a test. It skips the password, whose check is slow on purpose. */
export async function signIn({ api }: { api: Api }, name: string): Promise<LoginInfo> {
  const { id } = demoPeople.find(person => person.name === name)!
  return openLogin(api, api.world.table('users').get(id)!)
}

/** Every test seeds a world, and this password is no secret, so it is hashed once. */
let hashed: Password | undefined
const getDemoPassword = () => structuredClone(hashed ??= toPassword(demoPassword))

export function seedPeople(api: Api) {
  const addPerson = ({ id, phoneNo, name, sex, head, entName }: typeof demoPeople[number]) => addUser(api, phoneNo, {
    id,
    sex,
    nickName: name,
    realName: name,
    loginPassword: getDemoPassword(),
    securityPassword: getDemoPassword(),
    picture: head && `/static/people/${head}.png`,
    did: `did:wy:user:${String(id).repeat(4)}8F3C71A9E04D2B65C1`,
    vitalityScore: 86 - id,
    scores: { reputationScore: 95 - 3 * id, creditScore: 98 - 2 * id, popularityScore: 88 - 9 * id },
    createTime: '2024-05-18',
    hasBindInviteCode: true,
    ...entName && { authStatus: AuthStatus.VERIFIED, idCardNoDesensit: `990***********00${id}${id}` },
  })
  return Object.fromEntries(Object.entries(people).map(([shortName, person]) => [shortName, addPerson(person)])) as Record<keyof typeof people, User>
}

import type { FastifyInstance } from 'fastify'
import type { LoginInfo } from '@/common/login'
import type { Api } from '../core/api.ts'
import { hash } from './userCalls.ts'

/** The people who can be signed in at once. All have the same passwords. */
export const demoPassword = 'woyuan123'
export const demoPeople = [
  { id: 1, phoneNo: '13800000001', name: '顾明远', head: 'man', entName: '上海启明储能科技有限公司' },
  { id: 2, phoneNo: '13800000002', name: '周雅宁', head: 'woman', entName: '上海启明储能科技有限公司' },
  { id: 3, phoneNo: '13800000003', name: '林嘉树', head: '', entName: '苏州恒岳电气有限公司' },
  { id: 4, phoneNo: '13800000004', name: '王启明', head: 'ridge', entName: '苏州恒岳电气有限公司' },
  { id: 5, phoneNo: '13800000005', name: '陈思雨', head: 'leaf', entName: '' },
  { id: 6, phoneNo: '13800000006', name: '赵一航', head: '', entName: '' },
]

/** Signs one of them in, as the sign-in page does. */
export async function signIn({ server }: { server: FastifyInstance }, name: string): Promise<LoginInfo> {
  const payload = { userName: demoPeople.find(person => person.name === name)!.phoneNo, password: demoPassword, loginType: 1 }
  return (await server.inject({ method: 'POST', url: '/v1-zanth/user/login', payload })).json().data
}

export function seedPeople({ world }: Api) {
  for (const { id, phoneNo, name, head, entName } of demoPeople) {
    world.table('users').add({
      id,
      phoneNo,
      passwordHash: hash(demoPassword),
      securityPasswordHash: id === 1 ? hash(demoPassword) : '',
      nickName: name,
      realName: name,
      headImageUrl: head && `/static/people/${head}.png`,
      did: `did:wy:user:${String(id).repeat(4)}8F3C71A9E04D2B65C1`,
      authStatus: entName ? 2 : 0,
      vitalityScore: 86 - id,
      entName,
      createTime: '2024-05-18',
      hasBindInviteCode: true,
      deleted: false,
      isBanned: false,
    })
  }
}

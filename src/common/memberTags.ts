/** The members' tags in a space or contract, each with its full name and the one character that badges show. */
export const MEMBER_TAG = Object.freeze({
  USER: { value: 'USER', label: '成员', tag: '普' },
  MANAGER: { value: 'MANAGER', label: '治理人', tag: '治' },
  INITIATOR: { value: 'INITIATOR', label: '签约发起人', tag: '发' },
  AUTHORIZER: { value: 'AUTHORIZER', label: '授权人', tag: '授' },
  AGENT: { value: 'AGENT', label: '签约代表', tag: '代' },
  DEFAULT: { value: 'DEFAULT', label: '默认创建成员标识', tag: '成' },
  PARTY_A: { value: 'PARTY_A', label: '甲方成员', tag: '甲' },
  PARTY_B: { value: 'PARTY_B', label: '乙方成员', tag: '乙' },
} as const)

/** Turns tag codes into their badge characters; unknown codes are kept as they are. */
export function toMemberTags(tags: readonly string[]): string[] {
  if (!Array.isArray(tags)) throw new Error('输入必须是数组')
  return tags.map(tag => Object.values(MEMBER_TAG).find(({ value }) => value === tag)?.tag ?? tag)
}

/*
 * Wording for the two kinds of signatory, looked up by type.
 */
import { SignatoryType } from '@/api/merchant'

export const signatoryKinds = [
  { id: SignatoryType.LEGAL, title: '法定代表人/经营者签约' },
  { id: SignatoryType.CONTACT, title: '经办人签约' },
] as const

/**
 * Picks by position, so the order of `signatoryKinds` matters; a missing type gets the LEGAL
 * title.
 */
export const signatoryTitle = (type?: SignatoryType): string => signatoryKinds[type === SignatoryType.CONTACT ? 1 : 0].title

const phoneOwners: Record<string, string> = { [SignatoryType.LEGAL]: '法定代表人或经营者', [SignatoryType.CONTACT]: '经办人' }

export const phoneNoteFor = (type = ''): string => `此手机号将会进行实名校验，须填写${phoneOwners[type] ?? '签约人'}本人手机号，否则将无法接收并签署电子协议。`

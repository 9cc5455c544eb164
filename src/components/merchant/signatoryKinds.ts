import { SignatoryType } from '@/api/merchant'

export const signatoryKinds = [
  { id: SignatoryType.LEGAL, title: '法定代表人/经营者签约' },
  { id: SignatoryType.CONTACT, title: '经办人签约' },
] as const

export const signatoryTitle = (type?: SignatoryType): string => signatoryKinds[type === SignatoryType.CONTACT ? 1 : 0].title

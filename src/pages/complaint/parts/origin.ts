import { COMPLAINT_FROM_TYPE } from '@/common/dict'
import { enums } from '@/common/enums'
import type { ComplaintParam } from '@/store/contractStore'

const { DISCUSS, CONTRACTCHANNEL, SPACECHANNEL, PRIVATE } = enums.IM_SENCE
const nameOf = (code: number) => COMPLAINT_FROM_TYPE[code]?.name ?? ''

/** Names where a complaint comes from. The dictionary numbers the chats otherwise than their scenes. */
export function getOrigin({ scene, subType, contractType }: Partial<ComplaintParam>): string {
  switch (Number(scene)) {
    case DISCUSS: return nameOf(9)
    case CONTRACTCHANNEL: return contractType ? '签约频道投诉' : ''
    case SPACECHANNEL: return ['0', '1'].includes(String(subType)) ? '沟通频道投诉' : nameOf(2)
    case PRIVATE: return nameOf(8)
    default: return Number(scene) >= 100 ? nameOf(Number(scene)) : ''
  }
}

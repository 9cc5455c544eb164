import { complaintOrigins } from '@/api/complaint'
import { ChatScene } from '@/store/chat'
import type { ComplaintParam } from '@/store/contractStore'

const nameOf = (code: number) => complaintOrigins[code]?.name ?? ''

/** Names where a complaint comes from. */
export function getOrigin({ scene, subType, contractType }: Partial<ComplaintParam>): string {
  switch (Number(scene)) {
    case ChatScene.DISCUSSION: return nameOf(9)
    case ChatScene.CONTRACT: return contractType ? '签约频道投诉' : ''
    case ChatScene.SPACE: return ['0', '1'].includes(String(subType)) ? '沟通频道投诉' : nameOf(2)
    case ChatScene.PRIVATE: return nameOf(8)
    default: return Number(scene) >= 100 ? nameOf(Number(scene)) : ''
  }
}

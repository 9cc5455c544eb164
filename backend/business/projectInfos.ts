import type { ProjectDetails } from '@/api/projectInfo'
import type { Api } from '../core/api.ts'
import type { ProjectInfo } from './records.ts'

export const projectInfoOf = ({ world }: Api, spaceId: number): ProjectInfo | undefined => world.table('projectInfos').find(row => row.spaceId === spaceId)

export function keepProjectInfo(api: Api, spaceId: number, details: ProjectDetails): ProjectInfo {
  const known = projectInfoOf(api, spaceId)
  return known ? Object.assign(known, { details }) : api.world.table('projectInfos').add({ spaceId, details })
}

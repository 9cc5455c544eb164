import HeadImageEnterprise from './head-image-enterprise.vue'
import HeadImageIndustrial from './head-image-industrial.vue'
import HeadImageOrganizePosition from './head-image-organize-position.vue'
import HeadImageOrganize from './head-image-organize.vue'
import HeadImageProject from './head-image-project.vue'

const avatars: Record<string, typeof HeadImageEnterprise | undefined> = {
  CONT_INDUSTRY: HeadImageIndustrial,
  CONT_ORG_JOB: HeadImageOrganizePosition,
  CONT_ORG: HeadImageOrganize,
  CONT_PRO: HeadImageProject,
}

/** The avatar with which the members of a contract of this type are drawn. */
export const getPartyAvatar = (contractType: string) => avatars[contractType] ?? HeadImageEnterprise

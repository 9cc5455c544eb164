/*
 * Texts, paths and pictures that let one set of invitation pages serve both recruiting types. A
 * page picks its entry of `invitationKinds` by `RecruitType` and takes the `list`, `form` or
 * `card` part from it.
 */
import { RecruitType, type maxLengths } from '@/api/recruitInvitation'
import { DidLook } from '../kit/kz-did/didLook'

/**
 * `name` must be a key of `maxLengths`, so a row for a field without an entry there doesn't
 * compile.
 */
export interface TextRow { name: keyof typeof maxLengths, label: string, placeholder: string }

const ecologicalRows: TextRow[] = [
  { name: 'inviteName', label: '邀请函名称', placeholder: '请输入邀请函名称' },
  { name: 'inviteContent', label: '生态职责', placeholder: '请输入生态职责的内容（最多1000字）' },
]
/**
 * `business` has a row for partners alone, just as `newDraft` leaves that field undefined for the
 * ecological type.
 */
const partnerRows: TextRow[] = [
  { name: 'inviteName', label: '合作名称', placeholder: '请输入合作名称' },
  { name: 'business', label: '经营业态', placeholder: '请输入经营业态' },
  { name: 'inviteContent', label: '合作需求', placeholder: '请输入合作需求的内容（最多1000字）' },
]

/** What differs between the pages of an organisation's invitations and those of a project's. */
export const invitationKinds = {
  [RecruitType.ECOLOGICAL]: {
    list: { title: '生态邀请记录', createText: '发生态邀请函', emptyText: '暂无生态邀请' },
    form: { path: 'pages/ecological-invitation/create-ecological-invitation', title: '生态邀请函', rows: ecologicalRows },
    card: { spaceWord: '组织', picture: '/static/space/organisation.png', didLook: DidLook.ORGANISATION, contentTitle: '生态岗位职责：', noCharter: '暂无内容' },
  },
  [RecruitType.PARTNER]: {
    list: { title: '合作伙伴邀请', createText: '发合作需求', emptyText: '暂无合作伙伴邀请' },
    form: { path: 'pages/partner-invitation/create-partner-invitation', title: '发合作需求', rows: partnerRows },
    card: { spaceWord: '项目', picture: '/static/space/project.png', didLook: DidLook.PROJECT, contentTitle: '合作需求：', noCharter: '' },
  },
} as const

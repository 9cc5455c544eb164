import { call, type Id } from '@/common/call'

export interface TextTemplate { id: number, name?: string, title?: string, content: string }
export interface TextTemplateGroup { groupId: number, groupName: string, respList: TextTemplate[] }

/** The kinds of contract that have templates for their text. */
export const TemplateKind = { ORGANISATION: 0, INDUSTRY: 2 } as const
export type TemplateKind = typeof TemplateKind[keyof typeof TemplateKind]

/** The empty text asks for the templates of every kind. */
export const getTextTemplateGroups = call.post<{ contractType: TemplateKind | '' }, TextTemplateGroup[] | null>('/zanth-core-biz/contract-text-template/listByGroup')
export const getTextTemplate = call.get<{ id: Id }, TextTemplate | null>('/zanth-core-biz/contract-text-template/get/:id')
export const getCharterTemplate = call.get<{ id: Id }, TextTemplate | null>('/zanth-core-biz/constitution/get/:id')

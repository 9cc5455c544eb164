import { labelRule, MAX_LABELS, MAX_PICTURES } from '@/api/businessRules'
import { MAX_PROJECT_FILES, ProjectFileType } from '@/api/projectRules'
import { findFault, type Rule } from '@/common/rules'
import { read } from '../core/read.ts'

/** A text that keeps to the form's rules, and is refused with their messages. */
export const readByRule = (maxLength: number, ...rules: Rule[]) => read.words(maxLength).superRefine((text, context) => {
  const message = findFault(text, undefined, rules)
  if (message) context.addIssue({ code: 'custom', message })
})

export const readLabels = read.list(readByRule(5, labelRule), MAX_LABELS)
export const readPictures = read.list(read.url, MAX_PICTURES).min(1)

const { PICTURE, DOCUMENT, VIDEO } = ProjectFileType

const readProjectFiles = (...types: ProjectFileType[]) => read.list(read.object({
  fileUrl: read.url,
  fileType: read.oneOf(types),
  coverUrl: read.optional(read.url),
  fileName: read.optional(read.words(255)),
  createTime: read.optional(read.time),
  size: read.optional(read.text(20)),
}), MAX_PROJECT_FILES)

/** A lead's files become those of the project information at the hand-over, so both are read alike. */
export const readProjectMedia = readProjectFiles(PICTURE, VIDEO).min(1)
  .refine(files => files.filter(({ fileType }) => fileType === VIDEO).length <= 1, '只能上传一个视频')
export const readProjectDocuments = readProjectFiles(PICTURE, DOCUMENT)

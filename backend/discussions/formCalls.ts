import { createDiscussionForm, FormTemplate, getDiscussionForm, saveDiscussionForm, type FormContent } from '@/api/discussionTool'
import { fieldsOf, formTemplates, toFormContent } from '@/api/formTemplates'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read, readInput } from '../core/read.ts'
import { updateMatter } from '../notices/notices.ts'
import type { User } from '../users/records.ts'
import { mustRun, mustTakePart } from './discussions.ts'
import { toForm } from './toolAnswers.ts'
import { createForm } from './tools.ts'

/** Which fields a form has, and how long its name may be, is known only once its template is. */
const anyContent = read.object({}).catchall(read.text(1000))
const anyName = read.words(200)

function readContent(template: FormTemplate, given: object): FormContent {
  const readers = Object.fromEntries(fieldsOf(template).map(({ field, maxLength }) => [field, read.optional(read.text(maxLength))]))
  const texts = readInput(read.object(readers), given)
  return toFormContent(template, ({ field }) => texts[field])
}

function mustFit(template: FormTemplate, fileName: string) {
  if (fileName.length > formTemplates[template].maxNameLength) throw new Refusal('表单名称过长')
}

/** The forms that the people of a discussion fill in together. */
export function formCalls(api: Api): void {
  function getForm(user: User, id: number) {
    const form = api.world.table('discussionForms').get(id)
    mustTakePart(api, user.id, form?.discussionId)
    return form!
  }

  api.answer(getDiscussionForm, { id: read.id }, (user, { id }) => {
    const form = getForm(user, id)
    return { ...toForm(api, form), discussionId: form.discussionId, userId: form.userId, fileContent: form.fileContent }
  })

  const draft = { discussionId: read.id, fileName: anyName, fileTemplateId: read.oneOf(FormTemplate), fileContent: anyContent }
  api.answer(createDiscussionForm, draft, (user, { discussionId, fileName, fileTemplateId, fileContent }) => {
    const discussion = mustRun(mustTakePart(api, user.id, discussionId))
    mustFit(fileTemplateId, fileName)
    return toForm(api, createForm(api, discussion, { userId: user.id, fileName, fileTemplateId, fileContent: readContent(fileTemplateId, fileContent) }))
  })

  api.answer(saveDiscussionForm, { id: read.id, fileName: anyName, fileContent: read.optional(anyContent) }, (user, { id, fileName, fileContent }) => {
    const form = getForm(user, id)
    if (fileName !== form.fileName && user.id !== form.userId) throw new Refusal('仅表单创建人可以重命名')
    mustFit(form.fileTemplateId, fileName)
    if (fileContent) form.fileContent = readContent(form.fileTemplateId, fileContent)
    form.fileName = fileName
    updateMatter(api, id, { contentData: { fileName } })
  })
}

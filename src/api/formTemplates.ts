/** The two forms that the members of a discussion fill in together. The back end checks saved forms against them too. */
import { FormTemplate, type FormContent } from './discussionTool'

/**
 * `field` is the key of the text in a `FormContent`, so it must be unique within a template: of
 * two fields with one key, `toFormContent` would keep only the later text.
 */
export interface FormField { field: string, label: string, maxLength: number, startValue?: string }
interface Template { title: string, maxNameLength: number, groups: { title?: string, fields: FormField[] }[] }

/**
 * Counts from 1 and pads to two digits: index 0 gives "01. ", index 13 gives "14. ".
 */
const numbered = (text: string, index: number) => `${String(index + 1).padStart(2, '0')}. ${text}`
const writeLines = (lines: string[]) => lines.join(' \n')
/**
 * The heading stays without a number because only the points pass through `numbered`, before both
 * are joined.
 */
const writeGuide = (points: string[]) => writeLines(['包括如下内容：', ...points.map(numbered)])

/**
 * The order is part of the stored data, since a label's position gives its key. A label put in the
 * middle would shift all later keys, and saved texts would then appear under the wrong labels.
 */
const productLabels = ['产品名称', '产品收益', '产品类型', '投资方向', '投资规模', '周期', '逾期收益', '收益分配', '投资顾问', '托管人', '管理费', '还款来源', '回购条件', '其他说明']
/**
 * '周期' at index 5 becomes `cell_6` with the label "06. 周期" and a limit of 60. The limit is chosen
 * by the bare label, before its number is added.
 */
const productFields = productLabels.map((label, index) =>
  ({ field: `cell_${index + 1}`, label: numbered(label, index), maxLength: label === '其他说明' ? 600 : 60 }))

const villageGuide = writeGuide([
  '村庄概况：名称、隶属、位置与坐标、人口、年龄结构、收入',
  '自然资源',
  '经济状况',
  '景观与生态',
  '农业资源与产业',
  '基础设施与公共服务',
  '文化与社区',
  '扶持政策，可另附报告和照片',
])
const operationGuide = writeGuide(['运营主体', '开业时间', '在营项目、业态与规模', '运营模式与亮点', '运营数据', '财务数据', '可另附报告和照片'])
const surveyQuestions = writeLines(['01. 是否了解乡村经济体？', '02. 是否接受全新的整村运营模式？'])

/**
 * Keys start at `cell_1` in both templates, so a saved text has a meaning only together with its
 * template. Within one template they run on across the groups: the second group here begins with
 * `cell_7`.
 */
export const formTemplates: Record<FormTemplate, Template> = {
  [FormTemplate.FINANCIAL_PRODUCT]: { title: '金融产品信息表', maxNameLength: 140, groups: [{ fields: productFields }] },
  [FormTemplate.PROJECT_INFORMATION]: {
    title: '项目信息收集表',
    maxNameLength: 20,
    groups: [{
      title: '提报人信息',
      fields: [
        { field: 'cell_1', label: '提报人姓名', maxLength: 8 },
        { field: 'cell_2', label: '提报人联系方式', maxLength: 30 },
        { field: 'cell_3', label: '提报人所属单位', maxLength: 30 },
        { field: 'cell_4', label: '项目对接人姓名', maxLength: 8 },
        { field: 'cell_5', label: '项目对接人联系方式', maxLength: 30 },
        { field: 'cell_6', label: '项目对接部门或单位', maxLength: 30 },
      ],
    }, {
      title: '项目信息',
      fields: [
        { field: 'cell_7', label: '项目名称', maxLength: 60 },
        { field: 'cell_8', label: '项目位置', maxLength: 60 },
        { field: 'cell_9', label: '项目介绍', maxLength: 1000, startValue: villageGuide },
        { field: 'cell_10', label: '项目在营情况（如有）：', maxLength: 1000, startValue: operationGuide },
        { field: 'cell_11', label: '已有文件', maxLength: 60, startValue: '审批、策划、规划、设计、宣传等文件' },
        { field: 'cell_12', label: '合作诉求', maxLength: 600 },
        { field: 'cell_13', label: '合作内容', maxLength: 600 },
        { field: 'cell_14', label: '合作模式', maxLength: 600 },
        { field: 'cell_15', label: 'MINI调研', maxLength: 600, startValue: surveyQuestions },
      ],
    }],
  },
}

/**
 * Drops the grouping but keeps the order. A code that arrives as the text "1" still finds its
 * template at runtime, as property keys are strings; an unknown code throws.
 */
export const fieldsOf = (template: FormTemplate): FormField[] => formTemplates[template].groups.flatMap(({ fields }) => fields)

/** One text for every field of the template, in its order. */
export const toFormContent = (template: FormTemplate, valueOf: (field: FormField) => string | undefined): FormContent =>
  Object.fromEntries(fieldsOf(template).map(field => [field.field, valueOf(field) ?? '']))

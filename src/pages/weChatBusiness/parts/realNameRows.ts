import { hasAgent, wechatDemands, wechatNeedsProof } from '@/api/realNameRules'
import { appConfig } from '@/common/config'
import { contactTypes, pictureHint, takenFromMerchant, type RealNameRow, type Section } from '@/components/merchant/real-name/rows'

const demanded = (name: keyof typeof wechatDemands) => ({ name, ...wechatDemands[name] })
const removalOf = (title: string) => ({ title: '删除', content: `确定删除${title}吗？`, confirmText: '删除' })
const forAgent = (...rows: RealNameRow[]): RealNameRow[] => rows.map(row => ({ ...row, when: hasAgent }))

/** These explain the letter by which an enterprise authorises its agent, in the form and in the view. */
const letterGuide: RealNameRow[] = [
  { kind: 'notice', label: '您当前是经办人，需提交本单位业务办理授权函，点击下方可下载模板。全部信息需打印，不支持手写商户信息，并加盖公章。' },
  { kind: 'link', label: '下载模板', text: '授权函模板下载', url: appConfig.wxAuthLetterTemplateUrl },
]

const letterNote: RealNameRow = { kind: 'notice', label: '下方是提交的授权函文件，您可查阅' }

/** The rows of the WeChat real-name form, or of its read-only view. */
export function wechatSections({ isView }: { isView: boolean }): Section[] {
  const note = isView ? undefined : pictureHint
  return [
    {
      title: '微信收款业务',
      rows: [
        { kind: 'fixed', label: '实名认证类型', name: 'entTypeName' },
        { kind: 'licence', label: '单位证照', name: 'licensePic', note: '用户微信收款时显示给付款方的简称' },
        {
          kind: 'text',
          label: '法定代表人或经营者的身份证件居住地',
          ...demanded('identificationAddress'),
          textarea: true,
          placeholder: '请输入证件详细地址，200字符，格式不限（请按照证件上住址填写，若证件上无住址则按照实际住址填写）',
        },
      ],
    },
    {
      title: '单位证明函',
      note: takenFromMerchant,
      when: wechatNeedsProof,
      rows: [{ kind: 'letter', label: '单位证明函上传', ...demanded('companyProveCopy'), note, removal: removalOf('单位证明函'), hasFileName: isView }],
    },
    {
      rows: [
        { kind: 'contactType', label: '联系人类型', ...demanded('contactType'), title: '请选择签约人', options: contactTypes },
        ...forAgent(
          ...(isView ? [letterNote] : letterGuide),
          { kind: 'letter', label: isView ? '授权函' : '授权函上传', ...demanded('authorizationLetterUrl'), note, removal: removalOf('授权书') },
        ),
        { kind: 'fixed', label: '联系人姓名', name: 'name' },
        { kind: 'text', label: '联系人手机号', ...demanded('mobile'), type: 'tel', placeholder: '请输入11位手机号' },
        ...forAgent({ kind: 'idCard', label: '证件类型', name: 'identificationFrontUrl', note }),
        { kind: 'text', label: '联系人身份证号码', ...demanded('idCardNumber'), type: 'code', placeholder: '请填写证件号码（18位字符）', hasLongPlaceholder: true },
        ...forAgent(
          { kind: 'date', label: '联系人证件有效期开始日期', ...demanded('contactPeriodBegin'), firstYear: 1985, end: 'contactPeriodEnd' },
          { kind: 'date', label: '联系人证件有效期结束日期', ...demanded('contactPeriodEnd'), lastYear: 2080, begin: 'contactPeriodBegin' },
        ),
      ],
    },
  ]
}

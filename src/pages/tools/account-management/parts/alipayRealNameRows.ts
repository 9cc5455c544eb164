import { alipayTakesProof, ContactType } from '@/api/realNameRules'
import { contactTypes, pictureHint, takenFromMerchant, type Section } from '@/components/merchant/real-name/rows'

const contactTypesInView = contactTypes.map(type => type.value === ContactType.LEGAL ? { ...type, label: '经营者/法人' } : type)

/** The rows of the Alipay real-name form, or of its read-only view. */
export const alipaySections = ({ isView }: { isView: boolean }): Section[] => [
  {
    title: isView ? '支付宝收款业务' : undefined,
    rows: [
      { kind: 'fixed', label: '实名认证类型', name: 'entTypeName' },
      {
        kind: 'licence',
        label: '单位证照',
        name: 'licensePic',
        note: isView ? `${takenFromMerchant}\n默认展示商户开通资料，仅支持预览` : takenFromMerchant,
        when: ({ licensePic }) => !isView || !!licensePic,
      },
    ],
  },
  {
    title: isView ? undefined : '单位证明函',
    note: isView ? undefined : takenFromMerchant,
    when: alipayTakesProof,
    rows: [{
      kind: 'letter',
      label: isView ? '单位证明函' : '单位证明函上传',
      name: 'companyProveCopy',
      note: isView ? '大小不超过5MB,格式为jpg/jpeg/pgn/bmp' : pictureHint,
      removal: { title: '提示', content: '确定删除该文件吗？' },
      hasFileName: !isView,
    }],
  },
  {
    rows: [
      { kind: 'fixed', label: '统一社会信用代码', name: 'certNumber' },
      { kind: 'text', label: '单位名称', name: 'certMerchantName', maxLength: 128, placeholder: '请输入单位名称' },
      { kind: 'fixed', label: '法定代表人/经营者姓名', name: 'certLegalPerson' },
      { kind: 'text', label: '单位详细地址', name: 'certCompanyAddress', maxLength: 300, textarea: true, placeholder: '请输入单位详细地址' },
      { kind: 'date', label: '证件开始日期', name: 'effectTime', placeholder: '请选择开始日期', firstYear: 1900, end: 'expireTime' },
      { kind: 'date', label: '证件结束日期', name: 'expireTime', placeholder: '请选择结束日期', lastYear: 2099, begin: 'effectTime', unlimitedLabel: '长期' },
    ],
  },
  {
    rows: [
      { kind: 'contactType', label: '联系人类型', name: 'contactType', title: '选择联系人类型', options: isView ? contactTypesInView : contactTypes, wheel: true },
      { kind: 'fixed', label: '联系人姓名', name: 'name' },
      { kind: 'text', label: '联系人手机号', name: 'mobile', maxLength: 11, type: 'tel', placeholder: '请输入联系人手机号' },
      { kind: 'text', label: '联系人身份证件号码', name: 'idCardNumber', maxLength: 18, type: 'code', placeholder: '请填写证件号码（18位字符）', hasLongPlaceholder: true },
    ],
  },
]

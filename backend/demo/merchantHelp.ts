/*
 * Adds the help articles for merchants to the store, as HTML with pictures from the static
 * samples.
 */
import { HelpCategory } from '@/api/help'
import type { Api } from '../core/api.ts'

export function seedHelp({ world }: Api) {
  // Fixes the category and the picture folder for all articles. The contents are stored as HTML
  // exactly as written, so tags must be closed by hand.
  const add = (title: string, subTitle: string, picture: string, contents: string) =>
    world.table('helpArticles').add({ categoryCode: HelpCategory.MERCHANT, title, subTitle, coverImg: `/static/sample/${picture}.png`, contents })
  // The articles are added in this order while the array is built, and seedMerchants passes the
  // array on.
  return [
    add('开通收款商户要准备什么', '七张照片和一个对公账户', 'merchant-licence', `
      <p>请先完成个人实名认证和企业认证，再准备以下材料。每张照片不超过 2MB。</p>
      <ol><li>营业执照</li><li>法定代表人身份证的人像面和国徽面</li><li>门头、工作区域和前台的照片各一张</li><li>开户许可证</li></ol>
      <img src="/static/sample/merchant-licence.png" alt="营业执照示例">
      <p>证件请平放拍摄，四角完整、没有反光。材料不齐时可以先点“暂存”，之后在账户管理中继续填写。</p>`),
    add('怎样激活收款方式', '网银、微信、支付宝与分账', 'merchant-reception', `
      <p>商户开通后，大额支付即可使用。其他收款方式请在“业务设置”中逐项申请。</p>
      <p>微信和支付宝在业务审核通过后还需完成实名认证，之后付款方才能选用。</p>`),
    add('修改已开通的商户', '签约短信 7 天内有效', 'merchant-permit', `
      <p>在“查看信息”中点“修改”，提交时填写签约人。签约人会收到一条短信，请在 7 天内完成签约。</p>
      <p>审核通过前，商户仍按原来的信息收款。所属行业、联系人手机号、管理员账号和通知方式在开通后不能修改。</p>`),
  ]
}

/*
 * Fills the world with a history of notices for one user by replaying a fixed script through
 * sendNotice. Each notice goes through tell, which moves the shared counter hoursAgo twelve hours
 * nearer to the present, so the order of the calls is the order of the history. Small helpers wrap
 * tell for one family of notices each, while place and contract look up existing rows so that the
 * notice data carries ids that lead somewhere. The spaces, users and contracts named here must
 * therefore exist before this runs.
 */
import type { Api } from '../core/api.ts'
import { sendNotice, type NoticeDraft } from './notices.ts'
import { Spaces } from '../spaces/spaces.ts'
import { happened } from '../core/happened.ts'

/**
 * Ids that the existing users must match: gu receives the notices, and zhou is the checker of the
 * task and the person the votes are about.
 */
const [gu, zhou] = [1, 2] as const

/** What 顾明远 heard and decided in the weeks before: every kind of notice in each of its states. */
export function seedNews(api: Api): void {
  const { world } = api
  const spaces = new Spaces(api)
  // Thirty days are 720 hours. The first notice is told at 708, and the forty-second and last at
  // 720 - 42 × 12 = 216, nine days back. Sixty notices would use the span up and reach zero.
  let hoursAgo = 30 * 24

  function tell(category: NoticeDraft['category'], templateType: string, title: string, content: string, contentData: object = {}, state: Partial<NoticeDraft> = {}) {
    hoursAgo -= 12
    // The state is spread last, so it adds the answer or standing of a notice and wins over a
    // field of the same name before it.
    happened(hoursAgo, () => sendNotice(api, { userId: gu, category, templateType, title, content, contentData, ...state }))
  }

  // The answer given (businessStatus) and the standing of the notice itself (status) are separate
  // fields, so each of these constants sets just one of them.
  const agreed = { businessStatus: 1 } as const
  const refused = { businessStatus: 2 } as const
  const lapsed = { status: 2 } as const
  const expired = { status: 3 } as const

  /** What a notice says about a space that it leads to. */
  function place(name: string) {
    // The first node with the name is taken. A name that no node has throws on node.spaceId and
    // stops the seeding.
    const node = spaces.nodes.find(row => row.name === name)!
    const space = spaces.getSpace(node.spaceId)
    return { id: space.id, spaceId: space.id, opeId: node.id, rootOpeId: node.rootId, spaceType: space.kind, spaceName: name }
  }
  // An unknown name throws in the destructuring. The contract's id is given under two keys, id and
  // contractId.
  const contract = (name: string) => {
    const { id, type } = world.table('contracts').find(row => row.name === name)!
    return { id, contractId: id, contType: type }
  }
  const company = '上海启明储能科技有限公司'
  const supplier = '苏州恒岳电气有限公司'

  /* Projects, spaces and tasks */

  const lead = (project: string, status: Partial<NoticeDraft>) =>
    tell('XXTZ', 'YCPRA', '项目负责人确认', `林嘉树申请负责您发布的项目「${project}」，请答复`, { projectName: project, replyUserName: '林嘉树' }, status)
  lead('园区屋顶光伏改造', agreed)
  lead('充电站微电网示范', refused)
  lead('旧厂房节能改造', { businessStatus: 3 })
  tell('XXTZ', 'YCPRM', '项目已移交给您', '王启明同意由您负责项目「张江光储充一体化项目」，项目空间已创建', place('张江光储充一体化项目'))
  tell('XXTZ', 'SQJRKJ', '加入空间成功', '您已成功加入「检测认证专业组」', place('检测认证专业组'), agreed)
  tell('XXTZ', 'SQJRKJ', '加入空间被拒绝', '「恒岳电气」的治理人未通过您的加入申请', {}, refused)
  tell('XXTZ', 'TJRZBH', '企业认证未通过', '「东海检测技术」提交的营业执照已过期，请更新后重新提交', place('东海检测技术'))
  const { contractId } = contract('储能电池采购合同')
  // The task is added as a real row because the notice below needs its id, and the notice text
  // takes the name from that row so that the two agree.
  const task = world.table('tasks').add({ name: '编制电芯抽检方案', contractId, executorIds: [gu], checkerIds: [zhou], editStatus: 1, checkStatus: 0 })
  tell('XXTZ', 'TSSWP', '任务待处理', `周雅宁把任务「${task.name}」交给您`, { id: task.id, taskType: 1, contractId })
  tell('XXTZ', 'XTXX', '系统维护', '平台将于周日 02:00 至 04:00 维护，期间无法签约和付款')

  /* Money */

  const order = (templateType: string, title: string, content: string, fields = {}) =>
    tell('XXTZ', templateType, title, content, { id: world.takeId(), spaceId: place(company).spaceId, ...fields })
  // Each order notice draws a fresh id from takeId, and no row is added under it here. The fields
  // come last, so they extend or override the id and the company's spaceId.
  order('HTFKSQ', '付款申请', `${supplier}按「储能电池采购合同」申请付款 386,400.00 元`)
  order('HTFKBH', '付款审批未通过', '付款单 FK20250715 的收款账户有误，请修改后重新提交')
  order('HTFKTG', '付款审批通过', '付款单 FK20250715 已通过审批，可以付款')
  order('YHDEFK', '大额付款提醒', '付款单 FK20250715 需转账 386,400.00 元，请核对收款账户')
  order('HTFKZF', '付款成功', `已向${supplier}付款 386,400.00 元`, { isPayer: true })
  order('QYFKWC', '付款完成', '付款单 FK20250715 的款项已全部付清')
  order('HTFKYS', '收款到账', '「能量管理系统软件许可合同」到账 75,800.00 元')
  order('PSOPX', '收款确认', '「储能产业运营服务合约」的服务费 12,000.00 元已支付')
  order('PSOPY', '退款申请', `${supplier}申请退还保证金 20,000.00 元`)
  order('PSOPC', '退款完成', `已退还${supplier}保证金 20,000.00 元`)
  order('SKSHSB', '收款商户开通失败', '法人身份证照片不清晰，请重新上传')
  order('SKSHCG', '收款商户开通成功', `「${company}」可以在线收款了`)
  // What place returns has no industry, so the space is read once more for its industryId.
  const industry = { industryId: spaces.getSpace(place(company).spaceId).industryId, industryName: '新能源' }
  order('ZZKTCG', '转账业务开通成功', `「${company}」可以使用对公转账了`, industry)
  order('WZKTCG', '网银业务开通成功', `「${company}」可以使用网银支付了`, industry)
  order('FZKTSC', '分账业务待上传资料', '请上传分账协议，以完成分账业务的开通', industry)

  /* Invitations */

  const invite = (name: string, status: Partial<NoticeDraft>) => tell('YQXX', 'YQJRKJ', '邀请加入数字空间', `王启明邀请您加入「${name}」`, place(name), status)
  invite(supplier, refused)
  invite('检测认证专业组', agreed)
  invite('上海分会', expired)
  // The outcome sts goes into contentData beside the contract's fields, whereas invite sets its
  // outcome on the notice itself.
  const inviteToSign = (templateType: string, name: string, sts: string) =>
    tell('YQXX', templateType, '签约邀请', `王启明邀请您参与签订「${name}」`, { ...contract(name), sts })
  inviteToSign('HYQDYQ', '土建施工总承包合同', 'APPROVED')
  inviteToSign('HZQDYQ', '施工监理委托合同', 'REJECTED')
  inviteToSign('QYTHYQ', '并网检测技术服务合同', 'CANCELED')
  tell('YQXX', 'HYQYGS', '合约已签约', '您参与的「储能电池采购合同」已完成签约', contract('储能电池采购合同'))
  tell('YQXX', 'HYQYCY', '合约成员变更', '林嘉树加入了「储能电池采购合同」', contract('储能电池采购合同'))
  tell('YQXX', 'HYZZGS', '合约终止申请', '王启明申请终止「土建施工总承包合同」', contract('土建施工总承包合同'))

  /* What was to be decided and signed */

  const apply = (name: string, status: Partial<NoticeDraft>) => tell('DBSH', 'SQJEKJ', '加入空间申请', `${name}申请加入「临港储能电站二期建设」，请审批`, {}, status)
  apply('王启明', agreed)
  apply('陈思雨', refused)
  apply('林嘉树', lapsed)
  // The name and picture come from the user's row, so both votes show the same person in their
  // text and in their data. Without that user the destructuring throws.
  const { nickName, headImageUrl } = spaces.users.get(zhou)!
  tell('DBTP', 'YCTPZLR', '免除治理人投票', `「上海分会」发起投票：免除${nickName}的治理人身份`, { nickName, headImageUrl }, refused)
  tell('DBTP', 'TPAYCKJ', '移出空间投票', `「上海分会」发起投票：将${nickName}移出空间`, { nickName, headImageUrl }, lapsed)
  tell('DBQY', 'HYDQR', '合约待确认', '「能量管理系统软件许可合同」的内容已拟定，请确认', contract('能量管理系统软件许可合同'))
  tell('DBQY', 'HYDSC', '合约待签章', '「并网检测技术服务合同」等待您签章', contract('并网检测技术服务合同'), expired)
  tell('QYDT', 'QYWCE', '签约完成', '「上海分会共建合约」已由双方签署', {
    id: contract('上海分会共建合约').id,
    partyaSpaceId: place('华东储能产业联盟').spaceId,
    partybSpaceId: place('上海分会').spaceId,
  })
  tell('HYGX', 'SHHYJ', '好友申请未通过', '赵一航拒绝了您的好友申请')
}

/*
 * Builds the trials for signing in, passwords, the account, friends, applications and feedback,
 * each as an API call, the demo user who sends it and its input. An input that needs no
 * preparation can be a plain object, made together with the list. Where something must happen
 * first, such as sending a code or blocking a person, the input is a function that takes that step
 * and then returns the fields. These functions work on the scene's live `api` or send calls
 * through `as`, so running them can change its world.
 */
import * as account from '@/api/account'
import { agreeAgreement, getAgreements } from '@/api/agreement'
import { personAuth } from '@/api/authentication'
import { applyJoinCircle } from '@/api/circleMember'
import { complaintReasons, ComplaintTarget, sendComplaint } from '@/api/complaint'
import { ProblemType, sendFeedback } from '@/api/feedback'
import { addToBlacklist, applyForFriend, removeFromBlacklist } from '@/api/friend'
import { clearSearchHistory } from '@/api/industryFeed'
import { applyJoin } from '@/api/joining'
import { applyForLead, insertLead } from '@/api/lead'
import { activateAuthCode, bindInviteCode, forgetPassword, login, loginOut, LoginType } from '@/api/login'
import { markCategoryRead } from '@/api/notice'
import { insertQrRecord } from '@/api/qrCode'
import { replyToInvitation } from '@/api/recruitInvitation'
import { register } from '@/api/registration'
import { Capacity } from '@/api/space'
import { createJoinCode } from '@/api/spaceCard'
import { createBusinessTalk, TalkType } from '@/api/talk'
import { generateDid, updateUserInfo } from '@/api/user'
import { samples } from '../authentication/samples.ts'
import { toLeadContent, unpublishedSamples } from '../demo/leads.ts'
import { demoPassword } from '../demo/users.ts'
import { serviceEnterprise } from '../spaces/identities.ts'
import { findOpenCodes, sendCode } from '../users/codes.ts'
import { invitationCode } from '../users/loginCalls.ts'
import type { CodePurpose } from '../users/records.ts'
import { trial, type Scene, type Trial } from './trial.ts'

/**
 * These values go to `codeFor` as the purpose of a code. LOGIN_PASSWORD and SECURITY_PASSWORD are
 * also sent as `sendMsgPlace` when the code is checked, and there the same value has to be used
 * for both.
 */
const { SIGN_IN, LOGIN_PASSWORD, SECURITY_PASSWORD, FORGOTTEN_PASSWORD, CANCELLATION } = account.SmsPurpose

/** Steps that are open to everybody, or that concern only whoever takes them. Nobody has to be kept out, so they are only sent twice. */
export function ownTrials({ api, demo, as }: Scene): Trial[] {
  const { gu, lin } = demo.users
  // The default receiver of `codeFor`. A row about another number or about an email has to name
  // its own receiver, as registration and the trials of zhao do.
  const { phoneNo } = gu
  // The new password in the rows that set one. `modifyPassword` sends it twice, as the new
  // password and as its confirmation, next to `demoPassword` as the old one.
  const password = 'another1'
  const { lead } = demo.industry
  const { outreach } = demo.recruiting
  const industryId = demo.platform.industries.energy.id
  // Spread into the inputs of `applyJoin` and `replyToInvitation`. `applyForLead` says the same
  // with other field names, `replyEntId` and `replyIsInternal`, so a change here has to be
  // repeated there.
  const asPerson = { entId: serviceEnterprise.entId, isInternal: Capacity.NATURAL_PERSON }
  // The sender is zhao, so the trial that uses this has to be taken by zhao as well. The talk is
  // about the lead, and gu receives it.
  const talk = { name: '咨询', bizName: '', bizType: TalkType.CONSULTING, bizId: lead.id, sendId: demo.users.zhao.id, recvId: gu.id }

  // Sends a real code through the backend and reads it back from the open codes, so a row needs no
  // fixed code. Call it inside an input function: called directly in the list, it would send the
  // code while the list is still being built.
  function codeFor(purpose: CodePurpose, receiver = phoneNo) {
    sendCode(api, receiver, purpose)
    // The search goes by receiver and not by purpose, and takes the first match. If no open code
    // has this receiver, reading `code` throws.
    return findOpenCodes(api).find(sent => sent.receiver === receiver)!.code
  }

  // Resetting a password takes two calls: the code is checked first, and the reset then carries
  // just the new password. The check is sent as gu, so the trials that use this must be gu's too.
  // The `await` keeps the reset from being sent before the check is answered.
  async function proveByCode(sendMsgPlace: account.SmsPurpose) {
    await as.gu(account.checkNoPhoneSmsCode, { sendMsgPlace, code: codeFor(sendMsgPlace) })
    return { password }
  }

  // `cancelAccount` and `loginOut` end the login they are sent with, so a second sending cannot be
  // answered like the first, and `repeatDiffers` gives the reason. `() => {}` stands for a call
  // without input.
  return [
    trial(login, 'gu', () => ({ loginType: LoginType.SMS_CODE, userName: phoneNo, code: codeFor(SIGN_IN) })),
    trial(forgetPassword, 'lin', () => ({ phoneNo, password, code: codeFor(FORGOTTEN_PASSWORD) })),
    trial(register, 'gu', () => ({ mode: 'phone', phone: '13812340000', userName: 'new', nickName: '新人', password, code: codeFor('registration', '13812340000') })),
    trial(bindInviteCode, 'gu', { invitationCode }),
    trial(activateAuthCode, 'gu', () => ({ authCode: api.world.table('authCodes').add({ code: 'console', time: Date.now() }).code })),

    trial(account.modifyPassword, 'gu', { oldPassword: demoPassword, newPassword: password, confirmPassword: password }),
    trial(account.checkNoPhoneSmsCode, 'gu', () => ({ sendMsgPlace: LOGIN_PASSWORD, code: codeFor(LOGIN_PASSWORD) })),
    trial(account.resetPassword, 'gu', () => proveByCode(LOGIN_PASSWORD)),
    trial(account.resetSecurityPassword, 'gu', () => proveByCode(SECURITY_PASSWORD)),
    trial(account.checkSecurityPassword, 'gu', { password: demoPassword }),
    trial(account.bindEmail, 'zhao', () => ({ email: 'zhao@example.com', code: codeFor('email', 'zhao@example.com') })),
    trial(account.setMessageSwitch, 'gu', { messageSwitch: false }),
    trial(account.setManualApprove, 'gu', { enabled: true }),
    trial(account.cancelAccount, 'zhao', () => ({ code: codeFor(CANCELLATION, demo.users.zhao.phoneNo) }), { repeatDiffers: 'The login ends with the account.' }),
    trial(loginOut, 'gu', () => {}, { repeatDiffers: 'The login has ended.' }),
    trial(personAuth, 'zhao', { ...samples['id-zhao'].fields }),
    trial(updateUserInfo, 'gu', { signature: '你好' }),
    trial(generateDid, 'zhao', () => {}),
    trial(agreeAgreement, 'gu', async () => (await as.gu(getAgreements, {})).map(({ agreementId, version }) => ({ agreementId, version }))),

    trial(applyForFriend, 'lin', { friendId: demo.users.chen.id, remark: '' }),
    trial(addToBlacklist, 'gu', { userId: lin.id }),
    trial(removeFromBlacklist, 'gu', async () => {
      // Blocks lin here, so that there is an entry to remove even if the trial above has not run
      // or has been undone.
      await as.gu(addToBlacklist, { userId: lin.id })
      return { userId: lin.id }
    }),
    trial(applyJoinCircle, 'zhao', { circleId: demo.circles.builders.id }),
    trial(applyJoin, 'zhao', async () => ({ ...asPerson, qrCode: (await as.gu(createJoinCode, { spaceId: demo.spaces.storage.space.id }))!.qrCode })),
    trial(replyToInvitation, 'zhao', { ...asPerson, inviteId: outreach.id }),
    trial(applyForLead, 'lin', {
      projectId: lead.id,
      applyReason: '做过同类项目',
      replyEntId: serviceEnterprise.entId,
      replyIsInternal: Capacity.NATURAL_PERSON,
    }),
    trial(insertLead, 'gu', { ...toLeadContent(unpublishedSamples.offline), industryId }),
    trial(createBusinessTalk, 'zhao', talk),

    trial(sendFeedback, 'gu', { problemType: ProblemType.DEFECT, description: '白屏' }),
    trial(sendComplaint, 'gu', { targetType: ComplaintTarget.PERSON, targetId: lin.id, type: String(complaintReasons[0]!.val), content: '骚扰' }),
    trial(insertQrRecord, 'gu', { qrContent: '内容' }),
    trial(markCategoryRead, 'gu', { categoryId: 1 }),
    trial(clearSearchHistory, 'gu', { industryId }),
  ]
}

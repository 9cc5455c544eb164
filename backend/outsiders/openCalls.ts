/** The calls that need no trial by outsiders. A new call belongs here only if no id in its input leads to another's private record. */
import { bindEmail, cancelAccount, checkNoPhoneSmsCode, checkSecurityPassword, getMessageSwitch, modifyPassword } from '@/api/account'
import { resetPassword, resetSecurityPassword, sendMailCode, sendNoPhoneSmsCode, setManualApprove, setMessageSwitch } from '@/api/account'
import { getEntAddressBook, getOrgAddressBook, getOrgTree, getProAddressBook, getProTree } from '@/api/addressBook'
import { agreeAgreement, getAgreement, getAgreements } from '@/api/agreement'
import { findAlbumCases, getAlbumCase, getAlbumCaseTypes } from '@/api/album'
import { personAuth } from '@/api/authentication'
import { findCategories, getCategories } from '@/api/category'
import { findCircles, getCircle, getOwnCircles, getRecommendedCircles } from '@/api/circle'
import { applyJoinCircle, getCircleManagers } from '@/api/circleMember'
import { findPosts } from '@/api/circlePost'
import { sendComplaint } from '@/api/complaint'
import { getButtonPermissions } from '@/api/contractMember'
import { getCredentialFilters, getNewCredentials, getOwnCredentialStats } from '@/api/credential'
import { getEconomyAreas, getRecommendedEntities } from '@/api/economy'
import { sendFeedback } from '@/api/feedback'
import { addToBlacklist, applyForFriend, getFriendRequests, getFriends, getProfile, removeFromBlacklist, searchUsers } from '@/api/friend'
import { getGroups } from '@/api/group'
import { findHelpArticles, getHelpArticle } from '@/api/help'
import { clearSearchHistory, countNavTap, getNavEntries, getRecommendations, getSearchHistory, getSearchKinds, searchIndustry } from '@/api/industryFeed'
import { getSimpleSpace } from '@/api/invite'
import { applyJoin, getJoinIdentities, isProtocolOpen } from '@/api/joining'
import { applyForLead, checkLeadApplication, insertLead } from '@/api/lead'
import { activateAuthCode, bindInviteCode, forgetPassword, login, loginOut, sendSmsVerifyCode } from '@/api/login'
import { checkIsOpenBuss } from '@/api/merchantBusiness'
import { getGroupCall, getPrivateCall, getServerTime, pullGroupMessages, pullPrivateMessages } from '@/api/message'
import { getCategoryUnread, getMessageCategories, getSystemMessages, markCategoryRead, pullSystemMessages } from '@/api/notice'
import { checkRequiredWarrants, getOpportunityProvinces } from '@/api/opportunity'
import { findMccPage, getDictionary, getOnlineBusinessTypes, getPayConfig, getWxCategories } from '@/api/payConfig'
import { getRuleLibrary } from '@/api/postRule'
import { getQrRecord, insertQrRecord } from '@/api/qrCode'
import { ocrBankAccountPermit, ocrBusinessLicense, ocrIdCard, ocrIdCare } from '@/api/recognition'
import { checkReply, findEcologicalInvitations, getOpenPositions, replyToInvitation } from '@/api/recruitInvitation'
import { getRefundItems } from '@/api/refund'
import { getAreas, getCities, getProvinces } from '@/api/region'
import { getCaptcha, register, sendRegistrationCode } from '@/api/registration'
import { findSpaces, getEnterprise, getOrgBranch, getProBranch, hasSpace } from '@/api/space'
import { createJoinCode, getScannedCard } from '@/api/spaceCard'
import { getEnterpriseInfo, getOrgInfo } from '@/api/spaceInfo'
import { findCharterTemplates, getSettingOptions } from '@/api/spaceSettings'
import { countVideoView, findVideos, getHomeIndustries, getIndustries, getLastVersion, getSystemConfig, removeCid, reportCid } from '@/api/system'
import { createBusinessTalk, findBusinessTalks, findExistingTalk } from '@/api/talk'
import { getCharterTemplate, getTextTemplate, getTextTemplateGroups } from '@/api/textTemplate'
import { findTodoDays, getCalendarDays, getOverdueTodos, getSpaceTodos, getTodoCategories, getTodosOfDay, getTodoStatistics } from '@/api/todo'
import { generateDid, getUserByDid, getUserByPhone, getUserInfo, updateUserInfo } from '@/api/user'
import { findWarrantDefinitions, getOwnWarrants, getWarrantDefinition, listWarrantDefinitions } from '@/api/warrant'
import type { Call } from '@/common/call'

/** The ways to a login, and what the app needs before it has one. */
export const withoutLogin: Call<never, unknown>[] = [
  ...[login, sendSmsVerifyCode, forgetPassword, bindInviteCode, getCaptcha, sendRegistrationCode, register, sendMailCode],
  ...[getAgreements, getAgreement, getSystemConfig, removeCid],
]

/** Every signed-in user may send these, with any id. */
export const openToAll: Call<never, unknown>[] = [
  // What the platform offers to everybody.
  ...[getIndustries, getHomeIndustries, findVideos, countVideoView, getLastVersion, getServerTime, getProvinces, getCities, getAreas],
  ...[findHelpArticles, getHelpArticle, getTextTemplateGroups, getTextTemplate, getCharterTemplate, findCharterTemplates, getSettingOptions],
  ...[getRuleLibrary, getButtonPermissions, getCredentialFilters, getTodoCategories, getRefundItems, getDictionary, getPayConfig],
  ...[getWxCategories, getOnlineBusinessTypes, findMccPage, getCategories, findCategories, getSearchKinds, getNavEntries, countNavTap],
  ...[getAlbumCaseTypes, findAlbumCases, getAlbumCase],
  // A person's name card.
  ...[getProfile, searchUsers, getUserByPhone, getUserByDid],
  // A space's card, with its structure and what it tells about itself. Its code admits nobody unseen if an outsider has made it.
  ...[getScannedCard, getSimpleSpace, getEnterprise, getOrgTree, getProTree, getOrgBranch, getProBranch, getOrgInfo, getEnterpriseInfo],
  ...[checkIsOpenBuss, createJoinCode],
  // A circle's home with its feed, and the warrants that an industry defines.
  ...[getCircle, findCircles, getRecommendedCircles, getCircleManagers, findPosts, findWarrantDefinitions, listWarrantDefinitions],
  ...[getWarrantDefinition],
  // What is published in an industry.
  ...[getRecommendations, searchIndustry, getRecommendedEntities, getEconomyAreas, getOpportunityProvinces, getOpenPositions],
  ...[findEcologicalInvitations],
  // The ways in: asking, applying and replying.
  ...[applyForFriend, applyJoinCircle, checkLeadApplication, applyForLead, checkReply, replyToInvitation, createBusinessTalk],
  // These need a token or a file address that can't be guessed.
  ...[applyJoin, getQrRecord, activateAuthCode, ocrIdCare, ocrBusinessLicense, ocrBankAccountPermit],
  // No voice or video call is ever running.
  ...[getGroupCall, getPrivateCall],
]

/** These find their records by the caller's login. An id in the input only narrows them. */
export const aboutOwnRecords: Call<never, unknown>[] = [
  // His account.
  ...[getUserInfo, updateUserInfo, generateDid, personAuth, ocrIdCard, loginOut, reportCid, agreeAgreement, sendNoPhoneSmsCode],
  ...[checkNoPhoneSmsCode, resetPassword, resetSecurityPassword, checkSecurityPassword, modifyPassword, bindEmail, cancelAccount],
  ...[getMessageSwitch, setMessageSwitch, setManualApprove],
  // His friends and chats.
  ...[getFriends, getFriendRequests, addToBlacklist, removeFromBlacklist, getGroups, pullPrivateMessages, pullGroupMessages],
  ...[findBusinessTalks, findExistingTalk],
  // His notices and to-dos.
  ...[getMessageCategories, getCategoryUnread, markCategoryRead, getSystemMessages, pullSystemMessages, getSpaceTodos, findTodoDays],
  ...[getTodoStatistics, getOverdueTodos, getCalendarDays, getTodosOfDay],
  // Where he belongs, and what he holds.
  ...[hasSpace, findSpaces, getProAddressBook, getOrgAddressBook, getEntAddressBook, getJoinIdentities, isProtocolOpen, getNewCredentials],
  ...[getOwnCredentialStats, getOwnCircles, getOwnWarrants, checkRequiredWarrants],
  // What he writes by himself.
  ...[insertLead, insertQrRecord, sendFeedback, sendComplaint, getSearchHistory, clearSearchHistory],
]

/** A repeat of these does no harm though it does more than ask: it sends another code, counts another view or notes the device again. */
export const freelyRepeated: Call<never, unknown>[] = [
  ...[sendNoPhoneSmsCode, sendMailCode, sendSmsVerifyCode, sendRegistrationCode, createJoinCode, countVideoView, countNavTap, reportCid, removeCid],
]

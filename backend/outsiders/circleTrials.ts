/*
 * Lists trials for circles, their members, posts, comments, training courses and warrants. Each
 * pairs a call with a person who makes it and a payload of demo ids, and most name people it is
 * not for. Nearly all of them act on the builders' circle, and the other circles serve to show
 * that a role in one gives no rights in another. Payload parts used by both a create and an update
 * trial are set up once at the top, and each trial adds the ids that its call needs.
 */
import * as circle from '@/api/circle'
import * as member from '@/api/circleMember'
import * as post from '@/api/circlePost'
import * as comment from '@/api/postComment'
import * as training from '@/api/training'
import * as warrant from '@/api/warrant'
import { findMember } from '../circles/members.ts'
import { rulesOf } from '../circles/rules.ts'
import { trial, type Scene, type Trial } from './trial.ts'

/** 顾明远 manages the builders' circle. 王启明 is a plain member of it and manages the testers' circle. */
export function circleTrials({ api, demo }: Scene): Trial[] {
  const { lin } = demo.users
  // The records differ in state on purpose: the pending warrant is there to be reviewed, and the
  // rejected one to have materials submitted again.
  const { builders, testers, course, request, definitions: { installer }, warrants: { pending, rejected }, posts: { review, question } } = demo.circles
  // The id is renamed because most payloads carry it as circleId. The industry and organisation
  // are needed only where something new is created in them.
  const { id: circleId, industryId, orgId } = builders
  // The builders' circle must have at least one warrant rule. With none, reading the id throws
  // here, before any trial exists.
  const ruleId = rulesOf(api, builders)[0]!.id
  // Creating a circle adds industryId and orgId to this form, while updating adds the circle's id.
  const form = { circleName: '新圈', circleDesc: '简介', credentialList: [] }
  // Both file lists are present though empty, so the post has the full shape without any upload.
  const article = { title: '标题', content: '正文', imageModelReq: { fileItemList: [] }, attachModelReq: { fileItemList: [] } }
  // The file of the existing course is used again, so no new one has to be made for the lesson.
  const lesson = { trainingTitle: '课程', trainingContent: [course.file] }
  const definition = { credentialName: '权证', credentialDesc: '说明' }
  // Unlimited validity needs no period, so the type alone makes up the terms.
  const terms = { validityType: warrant.ValidityType.UNLIMITED }
  // A plain member is the closest person without the manager's rights, which makes wang the
  // telling case. The const assertion keeps the name a literal type, since a plain string would
  // not fit the names that notFor accepts.
  const managersOnly = { notFor: ['wang' as const] }

  // Pairs in notFor change the payload for one person. Comments and likes of lin are tried by wang
  // with the builders' circle and again with the testers' circle, which he manages, so managing
  // some circle is not enough. In the same way zhao asks for the builders' post under the id of
  // another circle. A member is fetched by the id of the membership that findMember returns, not
  // by the user's id. The comment to delete is lin's own, so lin may remove it and wang may not.
  // For checkReviewNotice, secret picks the pass field out of the answer.
  return [
    trial(circle.createCircle, 'gu', { ...form, industryId, orgId }, { notFor: ['lin'] }),
    trial(circle.getCircleToEdit, 'gu', { id: circleId }, { notFor: ['lin'] }),
    trial(circle.updateCircle, 'gu', { ...form, id: circleId }, { notFor: ['lin'] }),
    trial(circle.getOperatedCircle, 'gu', { id: circleId }, managersOnly),
    trial(circle.updateCircleProfile, 'gu', { id: circleId, circleDesc: '简介' }, managersOnly),

    trial(member.checkInsideCircle, 'lin', { circleId }),
    trial(member.exitCircle, 'lin', { circleId }),
    trial(member.findCircleMembers, 'gu', { circleId, sort: member.MemberSort.OLDEST_FIRST }, managersOnly),
    trial(member.getCircleMember, 'gu', { id: findMember(api, builders, lin.id)!.id }, managersOnly),
    trial(member.removeCircleMember, 'gu', { circleId, userId: lin.id }, managersOnly),
    trial(member.getJoinRequests, 'gu', { circleId }, managersOnly),
    trial(member.reviewJoinRequest, 'gu', { id: request.id, applyState: member.ReviewState.APPROVED }, { notFor: ['wang', 'chen'] }),

    trial(post.getPost, 'lin', { circleId, postId: review.id }, { notFor: [['zhao', { circleId: demo.circles.square.id }]] }),
    trial(post.createPost, 'gu', { ...article, circleIdList: [circleId] }, managersOnly),
    trial(post.updatePost, 'gu', { ...article, postId: review.id }, managersOnly),
    trial(post.setPostEssence, 'gu', { relationId: review.id, sts: 0 }, managersOnly),
    trial(post.setPostTop, 'gu', { relationId: review.id, sts: 1 }, managersOnly),
    trial(post.deletePost, 'gu', { relationId: review.id }, managersOnly),

    trial(comment.getPostComments, 'lin', { postId: review.id }),
    trial(comment.commentOnPost, 'lin', { postId: review.id, content: '好' }),
    trial(comment.replyToComment, 'zhou', { replyCommentId: question.id, replyUserId: lin.id, content: '好' }),
    trial(comment.deletePostComment, 'lin', { id: question.id }, managersOnly),
    trial(comment.setLike, 'gu', { postId: review.id, commentId: question.id, likeTypeEnum: 'LIKE_COMMENT', likeStsEnum: 'LIKE' }),
    trial(comment.findUserComments, 'gu', { circleId, userId: lin.id }, { notFor: ['wang', ['wang', { circleId: testers.id }]] }),
    trial(comment.findUserLikes, 'gu', { circleId, userId: lin.id }, { notFor: ['wang', ['wang', { circleId: testers.id }]] }),

    trial(training.getTrainingProgress, 'lin', { circleId, isPassed: training.CourseFilter.ALL }),
    trial(training.recordTraining, 'gu', { trainingId: course.id }),
    trial(training.getCourses, 'gu', { circleId }, managersOnly),
    trial(training.getCourse, 'gu', { id: course.id }, managersOnly),
    trial(training.createCourse, 'gu', { ...lesson, circleId }, managersOnly),
    trial(training.updateCourse, 'gu', { ...lesson, id: course.id }, managersOnly),
    trial(training.deleteCourse, 'gu', { id: course.id }, managersOnly),

    trial(warrant.createWarrantDefinition, 'gu', { ...definition, industryId }, { notFor: ['lin'] }),
    trial(warrant.updateWarrantDefinition, 'gu', { ...definition, id: installer.id }, { notFor: ['lin'] }),
    trial(warrant.getWarrantRules, 'gu', { circleId }, managersOnly),
    trial(warrant.getWarrantRule, 'gu', { id: ruleId }, managersOnly),
    trial(warrant.createWarrantRule, 'gu', { ...terms, circleId, credentialDefinitionId: installer.id }, managersOnly),
    trial(warrant.updateWarrantRule, 'gu', { ...terms, id: ruleId }, managersOnly),
    trial(warrant.getWarrantProgress, 'lin', { circleId }),
    trial(warrant.getMemberWarrant, 'lin', { id: pending.id }, managersOnly),
    trial(warrant.submitMaterials, 'zhou', { id: rejected.id, applyReason: '已补充', materialsList: [] }, { notFor: ['gu'] }),
    trial(warrant.getWarrantApplications, 'gu', { circleId, reviewState: warrant.ReviewFilter.PENDING }, managersOnly),
    trial(warrant.checkReviewNotice, 'gu', { circleMemberCredentialId: pending.id }, { ...managersOnly, secret: ({ pass }) => pass }),
    trial(warrant.reviewMaterials, 'gu', { id: pending.id, reviewState: member.ReviewState.APPROVED, reviewRemark: '' }, { notFor: ['lin', 'wang'] }),
  ]
}

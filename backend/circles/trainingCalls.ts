import { toBit } from '@/api/circle'
import { CourseFilter, createCourse, deleteCourse, getCourse, getCourses, getTrainingProgress, recordTraining, updateCourse } from '@/api/training'
import type { TrainingCourse } from '@/api/training'
import { formatTime, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { requireCircle, requireManaged } from './circles.ts'
import { mustBeMember } from './members.ts'
import type { Course } from './records.ts'
import { addCourse, coursesOf, hasDone, markDone } from './training.ts'
import { issueDue } from './warrants.ts'

const form = { trainingTitle: read.words(20), trainingContent: read.list(read.object({ url: read.url, name: read.words(255) }), 1).min(1) }

const toCourse = ({ id, circleId, title, file, createTime, updateTime }: Course): TrainingCourse =>
  ({ id, circleId, trainingTitle: title, trainingContent: [file], createTime: formatTime(createTime), updateTime: formatTime(updateTime) })

export function trainingCalls(api: Api): void {
  const courses = api.world.table('courses')

  function requireCourse(id: number): Course {
    const course = courses.get(id)
    if (!course) throw new Refusal('课程不存在或已删除')
    return course
  }

  function requireOwn(userId: number, id: number): Course {
    const course = requireCourse(id)
    requireManaged(api, userId, course.circleId)
    return course
  }

  api.answer(getTrainingProgress, { circleId: read.id, isPassed: read.oneOf(CourseFilter) }, (user, { circleId, isPassed }) => {
    const circle = requireCircle(api, circleId)
    mustBeMember(api, circle, user.id)
    const all = coursesOf(api, circle).map(course => ({ ...toCourse(course), isPassed: toBit(hasDone(api, user.id, course)) }))
    const doneCount = all.filter(course => course.isPassed).length
    return {
      list: all.filter(course => isPassed === CourseFilter.ALL || course.isPassed === isPassed),
      percent: all.length ? Math.floor(100 * doneCount / all.length) : 0,
    }
  })

  // Only the app knows how long the file was open, so its word is taken.
  api.answer(recordTraining, { trainingId: read.id }, (user, { trainingId }) => {
    const course = requireCourse(trainingId)
    const circle = requireCircle(api, course.circleId)
    mustBeMember(api, circle, user.id)
    markDone(api, user.id, course)
    issueDue(api, circle, [user.id])
  })

  api.answer(getCourses, { circleId: read.id }, (user, { circleId }) => coursesOf(api, requireManaged(api, user.id, circleId)).map(toCourse))
  api.answer(getCourse, { id: read.id }, (user, { id }) => courses.get(id) ? toCourse(requireOwn(user.id, id)) : null)

  api.answer(createCourse, { ...form, circleId: read.id }, (user, { circleId, trainingTitle, trainingContent }) => {
    addCourse(api, requireManaged(api, user.id, circleId), trainingTitle, trainingContent[0]!)
  })

  api.answer(updateCourse, { ...form, id: read.id }, (user, { id, trainingTitle, trainingContent }) => {
    Object.assign(requireOwn(user.id, id), { title: trainingTitle, file: trainingContent[0], updateTime: Date.now() })
  })

  api.answer(deleteCourse, { id: read.id }, (user, { id }) => {
    const { circleId } = requireOwn(user.id, id)
    courses.remove(id)
    issueDue(api, requireCircle(api, circleId))
  })
}

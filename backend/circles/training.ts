import type { CourseFile } from '@/api/training'
import type { Api } from '../core/api.ts'
import type { Circle, Course } from './records.ts'

export const coursesOf = ({ world }: Api, circle: Circle): Course[] => world.table('courses').filter(({ circleId }) => circleId === circle.id)

export const addCourse = ({ world }: Api, circle: Circle, title: string, file: CourseFile): Course =>
  world.table('courses').add({ circleId: circle.id, title, file, createTime: Date.now(), updateTime: Date.now() })

export const hasDone = ({ world }: Api, userId: number, course: Course): boolean =>
  !!world.table('trainingRecords').find(record => record.userId === userId && record.courseId === course.id)

export function markDone(api: Api, userId: number, course: Course): void {
  if (!hasDone(api, userId, course)) api.world.table('trainingRecords').add({ circleId: course.circleId, courseId: course.id, userId })
}

export function forgetTraining({ world }: Api, circle: Circle, userId: number): void {
  const records = world.table('trainingRecords')
  for (const { id } of records.filter(record => record.userId === userId && record.circleId === circle.id)) records.remove(id)
}

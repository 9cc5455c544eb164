import { call, type Id } from '@/common/call'
import type { Bit } from './circle'

export interface CourseFile { url: string, name: string }

/** A course of a circle. Its content is one file. */
export interface TrainingCourse {
  id: number
  circleId: number
  trainingTitle: string
  trainingContent: CourseFile[]
  /** Whether the user has done the course. Only the member's list tells. */
  isPassed?: Bit
  createTime: string
  updateTime: string
}

export const CourseFilter = { OPEN: 0, DONE: 1, ALL: 2 } as const
export type CourseFilter = typeof CourseFilter[keyof typeof CourseFilter]

export const getTrainingProgress = call.post<{ circleId: Id, isPassed: CourseFilter }, { list?: TrainingCourse[], percent: number }>(
  '/zanth-core-biz/app/circle-training/listForTraining',
)
export const recordTraining = call.post<{ circleId: Id, trainingId: Id, isPassed: 1 }>('/zanth-core-biz/app/circle-training-record/create')

export interface CourseForm { circleId: Id, trainingTitle: string, trainingContent: CourseFile[] }
export const getCourses = call.post<{ circleId: Id }, TrainingCourse[] | null>('/zanth-core-biz/app/circle-training/list')
export const getCourse = call.get<{ id: Id }, TrainingCourse | null>('/zanth-core-biz/app/circle-training/get/:id')
export const createCourse = call.postNew<CourseForm>('/zanth-core-biz/app/circle-training/create')
export const updateCourse = call.put<CourseForm & { id: Id }>('/zanth-core-biz/app/circle-training/modify')
export const deleteCourse = call.deleteOnce<{ id: Id }>('/zanth-core-biz/app/circle-training/delete/:id')

import type { CirclePerson } from '@/api/circleMember'
import { formatPlace } from '@/common/place'

/** Where a person lives. It is shown only when both province and city are known. */
export const placeOf = ({ provinceName, cityName }: CirclePerson): string => provinceName && cityName ? formatPlace([provinceName, cityName], ' ') : ''

import type { CirclePerson } from '@/api/circleMember'

/** Where a person lives. It is shown only when both province and city are known. */
export const placeOf = ({ provinceName, cityName }: CirclePerson): string => provinceName && cityName ? `${provinceName} ${cityName}` : ''

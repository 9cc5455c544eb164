/** What both the app and the back end take as a valid value. */
export const phonePattern = /^1[3-9]\d{9}$/
export const passwordPattern = /^[a-zA-Z0-9]{6,20}$/
export const emailPattern = /^[a-zA-Z0-9._%+-]+@[a-zA-Z0-9.-]+\.[a-zA-Z]{2,}$/
export const idCardPattern = /^[a-zA-Z0-9]{18}$/
/** A legal person may hold a passport or a permit, whose numbers are shorter. */
export const certificatePattern = /^[a-zA-Z0-9]{1,18}$/

/** What the back end takes as a phone number and as a password. */
export const phonePattern = /^1[3-9]\d{9}$/
export const passwordPattern = /^[a-zA-Z0-9]{6,20}$/

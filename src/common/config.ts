/** The addresses are settings of each deployment (VITE_ variables at build time). */
const { VITE_BASE_URL, VITE_WS_URL, VITE_H5_URL, VITE_PC_URI, VITE_IOS_DOWNLOAD_URL, VITE_ANDROID_DOWNLOAD_URL, VITE_OPERATOR_NAME } = import.meta.env

/** Addresses that are not set derive from this one. Without any setting the app talks to the server that it was loaded from. */
const base = VITE_BASE_URL ?? location.origin

export const appConfig = {
  BASE_URL: base,
  WS_URL: VITE_WS_URL ?? `${base.replace(/^http/, 'ws')}/zanth-socket`,
  H5_URL: VITE_H5_URL ?? `${base}/h5/`,
  PC_URI: VITE_PC_URI ?? `${base}/pc/#/`,
  IOS_DOWNLOAD_URL: VITE_IOS_DOWNLOAD_URL ?? `${base}/h5/download`,
  ANDROID_DOWNLOAD_URL: VITE_ANDROID_DOWNLOAD_URL ?? `${base}/h5/download`,
  /** The company that runs the platform. */
  OPERATOR_NAME: VITE_OPERATOR_NAME ?? '平台运营公司',
  entAuthLetterTemplateUrl: import.meta.env.VITE_ENT_AUTH_LETTER_TEMPLATE_URL ?? `${base}/h5/ent-auth-letter`,
  wxAuthLetterTemplateUrl: import.meta.env.VITE_WX_AUTH_LETTER_TEMPLATE_URL ?? `${base}/h5/wx-auth-letter`,
  /** The industry that a new merchant serves until the user chooses one. */
  defaultServedIndustryId: import.meta.env.VITE_DEFAULT_SERVED_INDUSTRY_ID ?? '',
  /** The picture of a WeChat card whose record has none. */
  SHARE_LOGO_URL: import.meta.env.VITE_SHARE_LOGO_URL ?? `${base}/static/home/logo.png`,
  /** The WeChat mini program that takes payments. Its edition is 0 for the released one, 1 for development and 2 for the preview. */
  payMiniProgramId: import.meta.env.VITE_PAY_MINI_PROGRAM_ID ?? '',
  payMiniProgramEdition: Number(import.meta.env.VITE_PAY_MINI_PROGRAM_EDITION ?? 2) as 0 | 1 | 2,
  AGREE_URL: '/pages/agreement/agreement',
  EMO_URL: '/static/emoji/',
  ENV: 'PROD',
  IS_SHOW_HF: false,
  MAX_MESSAGE_SIZE: 3000,
}

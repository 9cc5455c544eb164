/** The settings of a deployment, which are read when the app is built. */
const settings = import.meta.env

/** Addresses that are not set derive from this one. Without any setting the app talks to the server that it was loaded from. */
const base = settings.VITE_BASE_URL ?? location.origin

export const appConfig = {
  BASE_URL: base,
  WS_URL: settings.VITE_WS_URL ?? `${base.replace(/^http/, 'ws')}/zanth-socket`,
  H5_URL: settings.VITE_H5_URL ?? `${base}/h5/`,
  PC_URI: settings.VITE_PC_URI ?? `${base}/pc/#/`,
  IOS_DOWNLOAD_URL: settings.VITE_IOS_DOWNLOAD_URL ?? `${base}/h5/download`,
  ANDROID_DOWNLOAD_URL: settings.VITE_ANDROID_DOWNLOAD_URL ?? `${base}/h5/download`,
  /** The company that runs the platform. */
  OPERATOR_NAME: settings.VITE_OPERATOR_NAME ?? '平台运营公司',
  entAuthLetterTemplateUrl: settings.VITE_ENT_AUTH_LETTER_TEMPLATE_URL ?? `${base}/h5/ent-auth-letter`,
  wxAuthLetterTemplateUrl: settings.VITE_WX_AUTH_LETTER_TEMPLATE_URL ?? `${base}/h5/wx-auth-letter`,
  /** The industry that a new merchant serves until the user chooses one. */
  defaultServedIndustryId: settings.VITE_DEFAULT_SERVED_INDUSTRY_ID ?? '',
  /** The picture of a WeChat card whose record has none. */
  SHARE_LOGO_URL: settings.VITE_SHARE_LOGO_URL ?? `${base}/static/home/logo.png`,
  /** The WeChat mini program that takes payments. Its edition is 0 for the released one, 1 for development and 2 for the preview. */
  payMiniProgramId: settings.VITE_PAY_MINI_PROGRAM_ID ?? '',
  payMiniProgramEdition: Number(settings.VITE_PAY_MINI_PROGRAM_EDITION ?? 2) as 0 | 1 | 2,
  AGREE_URL: '/pages/agreement/agreement',
  EMO_URL: '/static/emoji/',
  ENV: 'PROD',
  IS_SHOW_HF: false,
  MAX_MESSAGE_SIZE: 3000,
}

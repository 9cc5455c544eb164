/*
 * Describes the carrier's one-tap login page as plain data: images, button texts and the terms
 * line. The terms read as one sentence, `before`, `link`, `after`, and their box starts unticked.
 */
import { appConfig } from '@/common/config'
import type { CarrierPage } from '@/platform/carrier'

/**
 * The terms' address is joined without a separator, so `H5_URL` must end with a slash.
 */
export const carrierPage: CarrierPage = {
  background: { path: 'static/login/login-bg.png' },
  logo: { path: 'static/login/phone-logo.png', size: 66 },
  closeIcon: { path: 'static/login/close-icon.png', size: 36 },
  loginButton: '本机号码一键登录',
  otherButton: '切换到 验证码登录',
  terms: {
    before: '我已阅读并同意',
    link: '《用户协议、隐私政策及免责声明》',
    url: `${appConfig.H5_URL}agreement-list`,
    after: '并使用本机号码登录',
  },
  checkBox: { size: 12, unchecked: 'static/login/no-check-icon.png', checked: 'static/login/checked-icon.png', isChecked: false },
}

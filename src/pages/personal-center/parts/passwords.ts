import { resetPassword, resetSecurityPassword, SmsPurpose } from '@/api/account'

/** All in which the pages of the two passwords differ, up to their success. */
export const passwords = {
  security: {
    name: '安全密码',
    purpose: SmsPurpose.SECURITY_PASSWORD,
    reset: resetSecurityPassword,
    prompt: '您在数字空间资产的重要保护密码',
    changeButton: '修改安全码',
    setCodeBanner: '请输入短信验证码，设置并启用安全密码',
    changeCodeBanner: '请输入短信验证码，设置并修改安全密码',
    passwordBanner: '当您访问重要资产信息时需要使用安全密码',
    tip: '请设置一个6-20位的密码，可以为纯数字、字母或组合。',
    ruleMessage: '仅支持6-20位纯数字、字母或组合',
  },
  login: {
    name: '登录密码',
    purpose: SmsPurpose.LOGIN_PASSWORD,
    reset: resetPassword,
    prompt: '适时修改登录密码，让账号更安全',
    changeButton: '修改登录密码',
    setCodeBanner: '请输入短信验证码，设置登录密码',
    changeCodeBanner: '请输入短信验证码，重新设置登录密码',
    passwordBanner: '登录密码设置成功后，加密防护随即开启\n为您筑牢安全屏障',
    tip: '为保证您的账户安全，请设置一个6-20位的密码，可以为数字、字母或组合。',
    ruleMessage: '仅支持6-20位数字、字母或组合',
  },
}

import { testPage } from '../samples'

testPage('pages/login/guide-page/guide-page', { as: null })
testPage('pages/login/guide-page/agree-webview', { as: null })
testPage('pages/login/login', { as: null })
testPage('pages/register/register', { as: null })
testPage('pages/login/welcome-page')
testPage('pages/did-business-card/did-business-card')
testPage('pages/scan-login/scan-login', { query: { authCode: 'code' } })
testPage('pages/agreement/agreement', ({ api }) => ({ query: { id: api.world.table('agreements').all()[0]!.id }, shows: '用户协议' }))

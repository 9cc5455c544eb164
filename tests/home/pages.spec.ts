import { testPage } from '../samples'

testPage('pages/home/index')
testPage('pages/home/index', 'spaces', { stored: { backIndexFrom: '0' }, shows: '临港储能电站二期建设' })
testPage('pages/home/encyclopedia', { shows: '什么是数字空间' })

import { testPage } from '../samples'

testPage('pages/leilan/no-content/no-content', { shows: '抱歉，你来晚了一步~' })
testPage('pages/leilan/pro-list/videoList', { query: { url: '/h5/videos/partners.mp4' } })

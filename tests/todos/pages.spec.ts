import { testPage } from '../samples'

testPage('pages/backlog/backlog', { shows: '今天' })
testPage('pages/backlog/backlog', 'categories', { act: phone => phone.getByRole('button', { name: '全部' }).tap(), shows: '签约' })
testPage('pages/backlog/backlog', 'calendar', {
  async act(phone) {
    await phone.getByRole('tab', { name: '日历' }).tap()
    await phone.getByLabel('展开日历').tap()
  },
  shows: '周日',
})
testPage('pages/backlog/overdue-list', {})

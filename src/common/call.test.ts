import { expect, test } from 'vitest'
import { toRequest } from './call'

test.each([
  ['/task/:id', { id: 7, note: 'a' }, '/v1-zanth/task/7', { note: 'a' }],
  ['/task/:id', { id: '../user?x=1' }, '/v1-zanth/task/..%2Fuser%3Fx%3D1', {}],
  ['/add?userId=:userId', { userId: '1&admin=1' }, '/v1-zanth/add?userId=1%26admin%3D1', {}],
  ['/task/:id', { id: '..' }, '', {}],
  ['/task/:id', {}, '', {}],
  ['/agree', [{ id: 1 }], '/v1-zanth/agree', [{ id: 1 }]],
])('%s with %j', (address, input, url, data) => {
  expect(toRequest({ method: 'POST', address }, input)).toEqual({ method: 'POST', url, data })
})

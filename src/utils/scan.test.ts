/*
 * Checks how the text of a code becomes the link to a page. The first table covers
 * `parseQueryParams` alone, the second feeds its result to `findScannedPage` together with the
 * aim.
 */
import { expect, test } from 'vitest'
import { findScannedPage, parseQueryParams, type ScanAim } from './scan'

// Text up to the first `?` is dropped only if no `=` precedes it, so the bare query keeps its
// 'a?b'.
test.each([
  ['https://woyuan.example/openApp?params=a%2Fb%3D', { params: 'a/b=' }],
  ['https://woyuan.example/#/openApp?type=1&authCode=x#top', { type: '1', authCode: 'x' }],
  ['https://woyuan.example/openApp', {}],
  ['type=lq-pro&id=7', { type: 'lq-pro', id: '7' }],
  ['https://woyuan.example/addFriend?qrCode=did:wy:1&type=3&userId=9', { qrCode: 'did:wy:1', type: '3', userId: '9' }],
  ['type=2&qrCode=a?b', { type: '2', qrCode: 'a?b' }],
])('reads the query of %s', (text, query) => {
  expect(parseQueryParams(text)).toEqual(query)
})

/**
 * The `%26` must survive decoding and encoding again, or the value of `qrCode` would spill over
 * into a second `isFrom`.
 */
const space = 'spaceId=1&opeId=2&spaceType=1&qrCode=c%26isFrom%3D9&rootOpeId=3'
const noContent = '/pages/no-content/no-content'

// With aim 2 a person's code leads to the no-content page, while shared things open under either
// aim. `constructor`, a name that plain objects inherit, has to count as an unknown type.
test.each<[content: string, aim: ScanAim, link: string | undefined]>([
  ['id=5', 0, noContent],
  ['type=8&isFrom=h5&id=5&did=x', 0, '/pages/circle/circle-home/index?isFrom=h5&id=5'],
  ['type=trading-opportunities&id=5', 2, '/pages/leilan/trading-opportunities/opportunities-details?isFrom=h5&id=5'],
  ['type=lq-pro&id=5', 2, '/pages/leilan/pro-list/improve-pro-info-detail?isFrom=h5&id=5'],
  ['type=economy&id=5&status=1&spaceId=6&industryId=7', 0, '/pages/leilan/economy/economyDetail?isFrom=h5&id=5&status=1&spaceId=6&industryId=7'],
  [`type=2&isFrom=h5&${space}`, 0, `/pages/qrcode-page/qrcode-page?isFrom=0&${space}`],
  [`type=2&isFrom=h5&${space}`, 2, `/pages/qrcode-page/qrcode-page?isFrom=h5&${space}`],
  ['type=3&userId=9', 0, '/pages/common/kz-user-info?id=9'],
  ['type=3&userId=9', 2, `${noContent}?type=2`],
  ['type=constructor', 0, undefined],
  ['type=constructor', 2, `${noContent}?type=2`],
])('%s, scanned with aim %s, opens %s', (content, aim, link) => {
  const target = findScannedPage(parseQueryParams(content), aim)
  expect(target).toBe(link)
})

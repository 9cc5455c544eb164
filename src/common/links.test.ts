import { describe, expect, test } from 'vitest'
import { containEmoji, textToPath, transform } from './emoji'
import { cutText, replaceURLWithHTMLLinks } from './links'

describe('what a person typed falls into', () => {
  test.each([
    ['见 www.a.cn/x?y=1。好', ['见 ', 'link http://www.a.cn/x?y=1', '。好']],
    ['看https://a.cn, ok?', ['看', 'link https://a.cn', ', ok?']],
    ['FTP://a.cn/b!', ['link FTP://a.cn/b', '!']],
    ['xhttp://a.cn 1www.a.cn', ['xhttp://a.cn 1www.a.cn']],
    ['今天#开心;#未知;#笑;', ['今天', 'emoji #开心;', '#未知;#笑;']],
    ['http://a.cn/#a#开心;', ['link http://a.cn/#a', 'emoji #开心;']],
    ['<b>"&quot;http://a.cn"', ['<b>"&quot;', 'link http://a.cn', '"']],
  ])('%s', (text, expected) => {
    expect(cutText(text).map(({ kind, text }) => kind === 'plain' ? text : `${kind} ${text}`)).toEqual(expected)
  })
})

test('only links and emoji become markup', () => {
  expect(transform(replaceURLWithHTMLLinks('<img onerror=x>#开心; www.a.cn?b=1&c="', 'white'), 'emoji-normal')).toBe(
    '&lt;img onerror=x&gt;<img src="/static/emoji/2.gif" class="emoji-normal"> '
    + '<a href="http://www.a.cn?b=1&amp;c=" target="_blank" style="color: white;text-decoration: underline;">http://www.a.cn?b=1&amp;c=</a>&quot;',
  )
})

test('an emoji is found by its token or name, at its first place', () => {
  expect(['拍手', '#点赞;'].map(textToPath)).toEqual(['/static/emoji/7.gif', '/static/emoji/46.gif'])
  expect(['很长的一段话#开心;', '#未知;', '#开心开心;', '#ab;', '#开心;'].map(containEmoji)).toEqual([true, true, false, false, true])
})

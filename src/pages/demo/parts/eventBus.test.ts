import { expect, test } from 'vitest'
import { EventBus } from './eventBus'

test('an event reaches the listeners that it found, whatever they change meanwhile', () => {
  const bus = new EventBus()
  const calls: string[] = []
  const late = () => calls.push('late')
  const last = (word: string) => calls.push(word)
  bus.once('x', () => {
    calls.push('once')
    bus.on('x', late)
    bus.off('x', last)
  })
  bus.on('x', last)
  bus.emit('x', 'last')
  expect(calls).toEqual(['once', 'last'])
  bus.emit('x', 'last')
  expect(calls).toEqual(['once', 'last', 'late'])
  bus.off('x')
  bus.emit('x')
  expect(calls).toHaveLength(3)
})

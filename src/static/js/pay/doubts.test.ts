import { afterEach, expect, it, vi } from 'vitest'
import { storage } from '@/platform/storage'
import { beginDoubt, endDoubts, isDoubtful } from './doubts'

afterEach(() => void vi.useRealTimers())

it("a doubt ends after a day, or with its own order: never another's", () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  storage.set('paymentDoubts', { 'order:57': 1 } as unknown as Record<string, number[]>)
  beginDoubt('order:57')
  beginDoubt('order:5:deposit')
  endDoubts('order:5')
  expect(['order:57', 'order:5:deposit'].map(isDoubtful)).toEqual([true, false])
  vi.setSystemTime(Date.now() + 24 * 3_600_000)
  expect(isDoubtful('order:57')).toBe(false)
})

import { afterAll, afterEach, beforeEach, vi } from 'vitest'
import { lookup } from '@/common/globalData'
import { feedback, hideLoading } from '@/platform/feedback'
import { useTransport } from '@/platform/http'
import { store } from '@/store'

beforeEach(() => {
  localStorage.clear()
  sessionStorage.clear()
  store.$reset()
  Object.assign(feedback, { toast: '', modals: [], sheet: undefined, preview: undefined })
  hideLoading()
  lookup.again = undefined
  useTransport(() => Promise.reject(new Error('unit tests have no network')))
  vi.spyOn(console, 'info').mockImplementation(() => {})
})

afterEach(() => {
  vi.useRealTimers()
})

// The kit's components measure themselves up to 300 ms after mounting, and would throw once the document is gone.
afterAll(() => new Promise((resolve) => setTimeout(resolve, 300)))

import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { h } from 'vue'
import { quietly } from '@/common/guard'
import { API_URL, deferred, fakeServer, mountPages, recordingPhone } from '@/testing'
import { navigateBack, navigateTo } from '.'
import { send } from '../http'
import { phone } from '../phone'
import { enterBackground, enterForeground, useServerCall } from './background'

let now = Date.now()
const pass = (ms: number) => vi.setSystemTime((now += ms))

beforeEach(() => pass(60_000))
afterEach(() => vi.useRealTimers())

async function twoPages() {
  const heard: string[] = []
  const page = (name: string) => ({
    render: () => h('div'),
    onShow: (resumed?: boolean) => heard.push(`show ${name}${resumed ? ' again' : ''}`),
    onOutdated: () => heard.push(`outdated ${name}`),
    onResume: () => heard.push(`resume ${name}`),
  })
  await mountPages({ '/pages/tabBar/home': page('below'), '/pagesE/my/myScore': page('top') })
  await navigateTo('/pagesE/my/myScore')
  heard.length = 0
  return heard
}

function leaveAndReturn(after = 10_000) {
  enterBackground()
  pass(after)
  enterForeground()
}

test('the return from the background reaches the top page once, and is no show', async () => {
  const heard = await twoPages()
  recordingPhone()
  await phone.copy('an order number')
  leaveAndReturn()
  enterForeground()
  expect(heard).toEqual(['resume top'])
})

test('after some minutes the top page loads as on a show, and those below hear of it on theirs', async () => {
  const heard = await twoPages()
  leaveAndReturn(5 * 60_000)
  leaveAndReturn()
  expect(heard.splice(0)).toEqual(['resume top', 'show top again', 'outdated top', 'resume top'])
  await navigateBack()
  expect(heard).toEqual(['show below', 'outdated below'])
})

test('a renewal that gets no answer is made once more, when the server answers again, also after a call', async () => {
  let isLost = true
  fakeServer(() => {
    if (isLost) throw new Error('the line is not back yet')
    return { code: 200 }
  })
  const ask = () => quietly(() => send(API_URL, {}))
  useServerCall(ask)
  const onShow = vi.fn(ask)
  await mountPages({ '/pages/tabBar/home': { render: () => null, onShow } })
  vi.useFakeTimers({ now })
  leaveAndReturn(5 * 60_000)
  await vi.advanceTimersByTimeAsync(90_000)
  expect(onShow).toHaveBeenCalledTimes(2)
  recordingPhone()
  await phone.call('13800138000')
  leaveAndReturn()
  isLost = false
  await vi.advanceTimersByTimeAsync(90_000)
  expect(onShow).toHaveBeenCalledTimes(3)
})

test.each(['before', 'after'])('a payment sheet that answers %s the return is no resume', async (when) => {
  const heard = await twoPages()
  const sheet = deferred<undefined>()
  recordingPhone().payWithAlipay.mockReturnValue(sheet.promise)
  const paying = phone.payWithAlipay('order')
  enterBackground()
  pass(10_000)
  if (when === 'after') enterForeground()
  sheet.resolve(undefined)
  await paying
  if (when === 'before') enterForeground()
  expect(heard).toEqual([])
})

test('a service that ends before the app has left excuses that absence, and no later one', async () => {
  const heard = await twoPages()
  recordingPhone().scanCode.mockRejectedValue(new Error('cancelled'))
  await phone.scanCode().catch(() => {})
  await phone.call('13800138000')
  leaveAndReturn()
  expect(heard).toEqual([])
  leaveAndReturn()
  expect(heard).toEqual(['resume top'])
})

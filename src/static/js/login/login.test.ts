/*
 * Checks two parts of the login pages: the request for an SMS code with its countdown, and the
 * rules of the registration form. The first part runs `tvn_phone_code` on a minimal page against a
 * fake server and fake timers, so a minute passes instantly. The second calls the form's pure
 * functions with one changed field at a time.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { feedback } from '@/platform/feedback'
import { Page } from '@/platform/pages/page'
import { storage } from '@/platform/storage'
import { fakeServer } from '@/testing'
import { countdownText, type Count } from '@/common/smsCode'
import { tvn_phone_code } from './login'
import { canRegister, objectionTo, type Registration } from './register'

describe('asking for an SMS code', () => {
  const pageWith = (phone: string) => ({
    $page: new Page('/pagesE/login/login', {}, {}, {}),
    fastTap: true,
    phone,
    count: '' as Count,
    codeAnswered() {},
  })

  beforeEach(() => void vi.useFakeTimers())
  afterEach(() => void vi.useRealTimers())

  // The untouched count shows that a rejected number does not start the countdown either.
  it.each([
    ['', '请输入手机号码!'],
    ['12800138000', '请输入正确的手机号！'],
  ])('starts nothing for "%s"', async (phone, told) => {
    const sent = fakeServer()
    const page = pageWith(phone)
    await tvn_phone_code(1, page)
    expect([feedback.toast, page.count, sent]).toEqual([told, '', []])
  })

  it('asks once, and again only after 61 seconds', async () => {
    const sent = fakeServer()
    const page = pageWith('13800138000')
    await Promise.all([tvn_phone_code(2, page), tvn_phone_code(2, page)])
    // The count goes from 60 to 0 in sixty seconds. Zero still blocks a request, since only an
    // empty count lets one through, and that takes one more second.
    vi.advanceTimersByTime(60_000)
    await tvn_phone_code(2, page)
    expect(page.count).toBe(0)
    expect(sent).toMatchObject([{ fields: { phone: '13800138000', message_type: '0', message_type1: '2' } }])

    vi.advanceTimersByTime(1000)
    await tvn_phone_code(2, page)
    expect([page.count, sent.length]).toEqual([60, 2])
  })

  // Code 109 has no text of its own in `tvn_phone_code`, so the server's message stays on screen.
  it.each([
    [220, '短信发送频率超限!'],
    [219, '暂无设置短信信息'],
    [109, '号码有误'],
  ])('keeps counting after code %i', async (code, told) => {
    fakeServer(() => ({ code, message: '号码有误' }))
    const page = pageWith('13800138000')
    await tvn_phone_code(1, page)
    vi.advanceTimersByTime(1000)
    expect([feedback.toast, page.count, page.fastTap]).toEqual([told, 59, true])
  })

  it('puts the word first on an English phone', () => {
    expect(countdownText(59)).toBe('59s后可重获')
    storage.set('language', 'en')
    expect(countdownText(59)).toBe('后可重获 59s')
  })
})

describe('the registration form', () => {
  const whole = { regId: 'user01', passone: 'secret', passtwo: 'secret', phone: '13800138000', phone_code: '123456' }
  const events = ['regId', 'passone', 'passtwo', 'phone', 'phone_code', 'answer'] as const

  // Each event skips some checks, which explains the lists. A seven-character repeat of a
  // six-character password fails the equal-length check, which only the two password events leave
  // out. A short phone number passes only for `regId`, and a five-digit code passes for none.
  it.each<[Partial<Registration>, string[], string | undefined]>([
    [{}, [...events], undefined],
    [{ passtwo: 'secret1' }, ['passone', 'passtwo'], '两次密码输入不一致，请重新输入！'],
    [{ phone: '138' }, ['regId'], '请输入正确的手机号码！'],
    [{ phone_code: '12345' }, [], '验证码输入错误！'],
    [{ passone: '', passtwo: '' }, [], '请填写完整信息！'],
    [{ regId: '' }, ['phone', 'answer'], '请填写完整信息！'],
  ])('with %j is enabled by %j and objects %s', (change, enabling, objection) => {
    const form = { ...whole, ...change }
    expect(events.filter((event) => canRegister(form, event))).toEqual(enabling)
    expect(objectionTo(form)).toBe(objection)
  })
})

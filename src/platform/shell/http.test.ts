/*
 * Runs the app's own `send` and `upload` over the native transport, with a scripted bridge where
 * the phone would be. The transport is installed before each test. A test then scripts what the
 * HTTP plugin answers and looks at one of two ends: what the caller gets back, or what the plugin
 * was handed.
 */
import { fakeShell, refusal, silence } from '@/testing/shell'
import { beforeEach, expect, it, vi } from 'vitest'
import { send, TransportError, upload, useTransport } from '../http'
import { nativeTransport } from './http'

const GATEWAY = 'https://api.test/gw'
const REQUEST = 'CapacitorHttp.request'

beforeEach(() => useTransport(nativeTransport))

it('sends a form as text, on a connection that Android will not use again', async () => {
  const native = fakeShell({ [REQUEST]: () => ({ data: '' }) })
  await send(GATEWAY, { num: 2, name: '棉 &a' }, { method: 'POST' })
  // The space turns into `+` and `&` into `%26`, so the name cannot split the form. `send` was
  // given no limit, and 60 seconds reach the plugin.
  expect(native.sent(REQUEST)).toMatchObject([
    {
      method: 'POST',
      data: 'num=2&name=%E6%A3%89+%26a',
      headers: { 'content-type': 'application/x-www-form-urlencoded', Connection: 'close' },
      readTimeout: 60_000,
    },
  ])
})

it.each([
  ['parsed by the plugin', { status: 200, data: { code: 200 } }, { code: 200 }],
  ['as text after a byte order mark', { status: 200, data: '\uFEFF{"code":200}' }, { code: 200 }],
  ['that is bare order information', { status: 200, data: '\uFEFFapp_id=1&sign=a' }, 'app_id=1&sign=a'],
  ['of an error status', { status: 500, data: { code: 109 } }, { code: 109 }],
  ['without a body', { status: 204, data: null }, ''],
])('reads an answer %s', async (_name, answer, expected) => {
  // The transport turns an object back into text, which is then parsed again; null travels as `""`
  // and parses to an empty string. Status 500 is no failure here, since its body is JSON.
  fakeShell({ [REQUEST]: () => answer })
  expect(await send(GATEWAY, {})).toEqual(expected)
})

it("names an answer's date, however the system writes the header", async () => {
  fakeShell({ [REQUEST]: () => ({ status: 200, headers: { date: 'Thu, 20 Mar 2025 02:00:00 GMT' }, data: '' }) })
  const request = { url: GATEWAY, method: 'GET', header: {}, timeout: 1000 } as const
  expect(await nativeTransport(request)).toMatchObject({ date: 'Thu, 20 Mar 2025 02:00:00 GMT' })
})

it.each([
  ['ends at a proxy', () => ({ status: 502, data: 'Bad Gateway' })],
  ['breaks', refusal('unexpected end of stream', 'IOException')],
  ['never ends', silence],
])('fails without a second try when the exchange %s', async (_name, handler) => {
  vi.useFakeTimers()
  const native = fakeShell({ [REQUEST]: handler })
  // Caught at once, because the rejection comes while the clock is being moved, before anything
  // awaits it.
  const outcome = send(GATEWAY, {}, { method: 'POST' }).catch((error) => error)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(await outcome).toBeInstanceOf(TransportError)
  expect(native.sent(REQUEST)).toHaveLength(1)
})

it("uploads a picture's bytes with its fields and its own time limit", async () => {
  const native = fakeShell({ [REQUEST]: () => ({ data: '' }) })
  const picture = new File([new Uint8Array([255, 216, 0])], 'picture', { type: 'image/jpeg' })
  vi.stubGlobal('fetch', async () => ({ ok: true, blob: async () => picture }))
  await upload(GATEWAY, 'blob:picture', 'image', { store_id: 1 }, 100_000)
  // The bytes FF D8 00 are `/9gA` in base64. The file name is made from the field and the type,
  // not from the file's own name.
  expect(native.sent(REQUEST)).toMatchObject([
    {
      dataType: 'formData',
      headers: { 'content-type': 'multipart/form-data' },
      readTimeout: 100_000,
      data: [
        { key: 'store_id', type: 'string', value: '1' },
        { key: 'image', type: 'base64File', value: '/9gA', fileName: 'image.jpeg', contentType: 'image/jpeg' },
      ],
    },
  ])
})

import { describe, expect, it, vi } from 'vitest'
import { feedback, withLoading } from '@/platform/feedback'
import { send, TransportError } from '@/platform/http'
import { SignInRequired, UserChanged } from '@/platform/interrupted'
import { storage } from '@/platform/storage'
import { store } from '@/store'
import { API_URL, deferred, fakeServer } from '@/testing'
import { beginSession, signOut } from '../session'
import { nameFields } from './operation'
import { client, get, getDirect, post, postDirect, upLoad, uploadDirect, uploadProblem } from './request'

const FOOTER = { module: 'app', action: 'index', app: 'footer' }

describe('what is sent', () => {
  it('encodes lists, records, null and absent values', async () => {
    const sent = fakeServer()
    const data = { api: 'x', ids: [1, 2], rows: [{ a: 1 }], record: { b: '&' }, nothing: null, absent: undefined }
    await client.post({ data })
    expect(sent[0]?.body).toBe(
      'access_id=&language=&api=x&ids=1%2C2&rows=%5B%7B%22a%22%3A1%7D%5D&record=%7B%22b%22%3A%22%26%22%7D&nothing=',
    )
  })

  it("takes the token from the store, then from storage, and lets the caller's own win", async () => {
    const sent = fakeServer()
    storage.set('tolvaneAccessId', 'third')
    await post('app/index/footer')
    storage.set('access_id', 'second')
    await post('app/index/footer')
    store.access_id = 'first'
    await post('app/index/footer')
    await post('app/index/footer', { access_id: '' })
    expect(sent.map(({ fields }) => fields.access_id)).toEqual(['third', 'second', 'first', ''])
  })

  it('puts the fields of a GET into the query, and a name into `m` when told to', async () => {
    const sent = fakeServer()
    storage.set('language', 'en')
    await get('app/index/footer', {}, 'm')
    expect(sent[0]?.url).toBe(`${API_URL}&access_id=&language=en&module=app&action=index&m=footer`)
  })

  it.each([
    ['app/pay/', undefined, { module: 'app', action: 'pay' }],
    ['app/order /detail', 'm', { module: 'app', action: 'order ', m: 'detail' }],
    ['app/mch/index', 'both', { module: 'app', action: 'mch', app: 'index', m: 'index' }],
    ['app.order.limit', undefined, { api: 'app.order.limit' }],
  ] as const)('names "%s" on the wire', (operation, nameIn, fields) => {
    expect(nameFields(operation, nameIn)).toEqual(fields)
  })

  it.each(['', '/gw', 'file:///gw'])('sends nothing to "%s"', async (url) => {
    const sent = fakeServer()
    await expect(send(url, {})).rejects.toBeInstanceOf(TransportError)
    expect(sent).toEqual([])
  })
})

describe('the outcomes', () => {
  it.each([
    [{ code: '200', message: '好' }, { code: 200, message: '好' }, ''],
    [{ code: 109, message: '库存不足' }, { code: 109, message: '库存不足' }, '库存不足'],
    ['<h1>Bad Gateway</h1>', '<h1>Bad Gateway</h1>', ''],
    [null, '', ''],
  ])('resolves %j', async (body, answer, toast) => {
    fakeServer(() => body)
    expect(await post('app/index/footer')).toEqual(answer)
    expect(feedback.toast).toBe(toast)
  })

  it('rejects without a connection', async () => {
    fakeServer(() => Promise.reject(new Error('offline')))
    await expect(post('app/index/footer')).rejects.toHaveProperty('errMsg')
    expect(feedback.toast).toBe('')
  })

  it.each([
    ['through the client', post],
    ['as a direct post', postDirect],
    ['as a direct GET', getDirect],
  ])('takes an error status for no answer %s, unless it has an envelope', async (_name, call) => {
    fakeServer(() => new Response('<h1>Bad Gateway</h1>', { status: 502 }))
    await expect(call('app/index/footer')).rejects.toBeInstanceOf(TransportError)
    fakeServer(() => new Response('{"code":109}', { status: 500 }))
    expect(await call('app/index/footer')).toEqual({ code: 109 })
  })

  it('leaves a newer sign-in alone when an earlier token has expired', async () => {
    const late = deferred()
    const sent = fakeServer(() => late.promise)
    beginSession({ token: 'T1' })
    const call = post('app/index/footer')
    await expect.poll(() => sent).toHaveLength(1)
    beginSession({ token: 'T2', mobile: '13800138000' })
    late.resolve({ code: 203 })
    await expect(call).rejects.toBeInstanceOf(SignInRequired)
    expect([storage.get('access_id'), storage.get('user_phone')]).toEqual(['T2', '13800138000'])
  })

  it('keeps the session whole when a sign-out gets no answer', async () => {
    fakeServer(() => Promise.reject(new Error('offline')))
    beginSession({ token: 'T1', mobile: '13800138000' })
    const before = { ...localStorage }
    await expect(signOut(() => post('app/login/quit'))).rejects.toBeInstanceOf(TransportError)
    expect([{ ...localStorage }, store.user_phone]).toEqual([before, '13800138000'])
  })

  it.each([
    ['a post', () => post('app/index/footer')],
    ['an upload', () => upLoad('data:image/png;base64,AA==')],
  ])('rejects on 203 to %s, and removes the stored session', async (_name, call) => {
    fakeServer(() => ({ code: '203' }))
    store.access_id = 'T1'
    for (const key of ['access_id', 'tolvaneAccessId', 'user_phone', 'user_id'] as const) storage.set(key, 'T1')
    void withLoading('', () => deferred().promise)
    await expect(call()).rejects.toBeInstanceOf(SignInRequired)
    expect(Object.keys(localStorage)).toEqual(['PLXR_API_URL', 'user_id'])
    expect([store.access_id, feedback.loading]).toEqual(['T1', undefined])
  })

  it('adds nothing to a direct call and takes nothing from its answer', async () => {
    const sent = fakeServer(() => ({ code: 203, message: '过期' }))
    storage.set('access_id', 'T1')
    expect(await postDirect('app/index/footer')).toMatchObject({ code: 203 })
    expect(sent[0]?.fields).toEqual(FOOTER)
    expect([storage.get('access_id'), feedback.toast]).toEqual(['T1', ''])
  })
})

describe('an upload', () => {
  function serve(body: unknown) {
    vi.stubGlobal('fetch', async () => new Response(new Blob(['…'], { type: 'image/png' })))
    return fakeServer(() => body)
  }

  it("goes to the store's URL with the caller's fields over its own, and without a language", async () => {
    const sent = serve({ code: 200, data: 'https://pictures.test/1.png' })
    store.$patch({ PLXR_API_URL: 'https://store.test/gw', access_id: 'T1' })
    storage.set('shop_id', 7)
    expect((await upLoad('blob:1', { shop_id: 9, action: 'user' })).data).toBe('https://pictures.test/1.png')
    const { image, ...fields } = sent[0]!.fields
    expect(image).toHaveProperty('name', 'image.png')
    expect(fields).toEqual({ module: 'app', action: 'user', m: 'uploadImgs', shop_id: '9', access_id: 'T1' })
    expect(sent[0]).toMatchObject({ url: 'https://store.test/gw', timeout: 100_000 })
  })

  it("is dropped after a change of user, and a page's `catch` has no word for it", async () => {
    const late = deferred()
    const sent = serve(late.promise)
    const call = upLoad('blob:1').catch(uploadProblem)
    await expect.poll(() => sent).toHaveLength(1)
    beginSession({ token: 'T2' })
    late.resolve({ code: 200, data: 'https://pictures.test/1.png' })
    await expect(call).rejects.toBeInstanceOf(UserChanged)
  })

  it("goes directly under the caller's part name, with nothing added", async () => {
    const sent = serve({ code: 109 })
    store.access_id = 'T1'
    expect(await uploadDirect('app/index/footer', { path: 'blob:1', part: 'file' })).toEqual({ code: 109 })
    expect(sent[0]?.fields).toEqual({ ...FOOTER, file: expect.objectContaining({ name: 'file.png' }) })
  })

  it.each([{ code: 109, message: '图片过大' }, 'not JSON'])(
    'rejects %j with a message and shows nothing',
    async (body) => {
      serve(body)
      await expect(upLoad('blob:1')).rejects.toHaveProperty('message')
      expect(feedback.toast).toBe('')
    },
  )
})

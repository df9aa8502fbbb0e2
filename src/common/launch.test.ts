/*
 * Starts the app against a fake server and checks what the store lookup leaves in storage, `store`
 * and `globalData`, which calls wait for it and which page is open afterwards. Time is faked,
 * because some requests go out later: the tests move the clock and count what has been sent by
 * then. The last part tries `checkUpdate` by itself, with and without a newer build on offer.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { HOME } from '@/platform/pages'
import { TransportError } from '@/platform/http'
import { storage } from '@/platform/storage'
import { amendSystemInfo } from '@/platform/system'
import { config } from '@/common/env'
import { store } from '@/store'
import { deferred, fakeServer, mountPages, openRoutes } from '@/testing'
import { TVN_API_URL } from './addresses'
import { checkUpdate } from './check-update'
import { globalData } from './globalData'
import { quietly } from './guard'
import { launch } from './launch'
import { post, postDirect } from './req/request'
import { currentSkinId } from './skins'

const STORE = { id: 7, name: '同禾', merchant_logo: 'logo', grey: 1, wxFileName: 'skinForGreen' }

// `isFail` and `version` live in shared objects and would carry over from one test to the next.
beforeEach(async () => {
  await mountPages()
  vi.useFakeTimers()
  globalData.isFail = config.version = false
})

/**
 * Answers the store lookup by `lookup` and other calls with a membership. The storage is cleared
 * so that no earlier API URL lets a call pass without waiting.
 */
function serve(lookup: () => unknown) {
  const sent = fakeServer(({ operation }) =>
    operation === 'wx.index.store' ? lookup() : { code: 200, data: { membership_status: 1 } },
  )
  storage.clear()
  return sent
}

describe('the launch', () => {
  it.each([
    [false, '/gw', 'en-US', 'en'],
    [true, '/gw_trail', 'zh-CN', ''],
  ])('with version %s finds its store at %s and makes it known', async (version, path, language, stored) => {
    config.version = version
    amendSystemInfo({ language })
    const sent = serve(() => ({ code: '200', data: STORE }))
    await launch()
    const url = `${config.ADDRESS}${path}?store_id=7&store_type=2`
    expect(sent[0]).toMatchObject({ url: config.ADDRESS + path, body: `api=wx.index.store&appId=${config.appId}` })
    expect([storage.get('PLXR_API_URL'), store.PLXR_API_URL, globalData.PLXR_API_URL]).toEqual([url, url, url])
    expect([storage.get('url'), storage.get('language')]).toEqual([TVN_API_URL, stored])
    expect(currentSkinId()).toBe('skinForGreen')

    // One millisecond short of 3000, only two calls have followed the lookup; the next millisecond
    // brings the version check as the fourth request.
    await vi.advanceTimersByTimeAsync(2999)
    expect([storage.get('url'), storage.get('hasGrade')]).toEqual([`${TVN_API_URL}&store_type=2`, 1])
    expect(sent.slice(1).map(({ operation, fields }) => [operation, fields.language])).toEqual([
      ['app/url/geturl', ''],
      ['app/index/get_membership_status', ''],
    ])
    await vi.advanceTimersByTimeAsync(1)
    expect(sent[3]?.fields).toMatchObject({ api: 'app.version.getNewVerion', store_id: '7', versionNum: '183' })
  })

  // A refusal or a store without an id leads to the 404 page and sets `isFail`. Without an
  // envelope or a connection the entry page stays, and a later call can start the lookup again.
  it.each([
    ['a refusal', () => ({ code: 500, data: STORE }), '/pagesD/404/404'],
    ['a store without an id', () => ({ code: 200, data: { name: '同禾' } }), '/pagesD/404/404'],
    ["a network's own page", () => '<h1>Wi-Fi</h1>', HOME],
    ['no connection', () => Promise.reject(new Error()), HOME],
  ])('after %s writes nothing and asks no more', async (_name, lookup, route) => {
    const sent = serve(lookup)
    await launch()
    // Goes past the 3000 ms at which the version check would be sent, so a single request proves
    // that it was not.
    await vi.advanceTimersByTimeAsync(5000)
    expect([openRoutes(), globalData.isFail]).toEqual([[route], route !== HOME])
    expect([localStorage.length, sent.length]).toEqual([0, 1])
    expect(currentSkinId()).toBe('')
  })

  it('holds calls for as long as the first lookup takes', async () => {
    const slow = deferred()
    const sent = serve(() => slow.promise)
    // A build for another host has run here before.
    storage.set('PLXR_API_URL', 'https://old.test/gw?store_id=3&store_type=2')
    // Not awaited, as the lookup is still open. The old address of store 3 must be gone before
    // `post` looks for one, or the call would go there at once.
    void launch()
    const call = post('app/index/footer')
    await vi.advanceTimersByTimeAsync(9000)
    expect(sent).toHaveLength(1)
    slow.resolve({ code: 200, data: STORE })
    await call
    expect(sent.find(({ operation }) => operation === 'app/index/footer')?.url).toContain('store_id=7')
  })

  it('starts a lookup that got no answer again with the next calls, once for all of them', async () => {
    let online = false
    const sent = serve(() => (online ? { code: 200, data: STORE } : new Response('Bad Gateway', { status: 502 })))
    await launch()
    await expect(post('app/index/footer')).rejects.toBeInstanceOf(TransportError)
    online = true
    const answers = await Promise.all([post('app/index/footer'), postDirect('app/index/footer')])
    expect(answers.map(({ code }) => code)).toEqual([200, 200])
    // One lookup by the launch, one by the call that failed, and one shared by the two calls made
    // together.
    expect(sent.filter(({ operation }) => operation === 'wx.index.store')).toHaveLength(3)
    expect([sent.filter(({ url }) => url.includes('null')), openRoutes()]).toEqual([[], [HOME]])
  })

  it("takes a slow lookup's answer after the entry page has met an expired sign-in", async () => {
    const slow = deferred()
    fakeServer(({ operation }) => (operation === 'wx.index.store' ? slow.promise : { code: 203 }))
    const launched = launch()
    // Calls other than the lookup get code 203 here, and `quietly` swallows that rejection. The
    // lookup, answered later, must still fill in the store.
    void quietly(() => post('app/index/footer'))
    await vi.advanceTimersByTimeAsync(100)
    slow.resolve({ code: 200, data: STORE })
    await launched
    expect(store.SHOP_NAME).toBe('同禾')
  })
})

describe('the update check', () => {
  const none = { status: 'fulfilled', value: { message: '暂无可用更新' } }
  const rejected = (reason: unknown) => ({ status: 'rejected', reason })

  // Each row holds the body, then the outcome of the silent and of the interactive check. The
  // running build is 183, so 183 is no update, and `new` is no number to compare. Only the
  // interactive way passes the refusal's message on.
  it.each([
    [{ code: 200, data: null }, rejected(null), none],
    [{ code: 200, data: {} }, rejected(null), none],
    [{ code: 200, data: { versionNum: 183 } }, none, none],
    [{ code: 200, data: { versionNum: 'new' } }, none, none],
    [{ code: 500, message: '忙' }, rejected(null), rejected({ message: '忙' })],
  ])('ends %j in its silent and its interactive way', async (body, silent, interactive) => {
    fakeServer(() => body)
    expect(await Promise.allSettled([checkUpdate(7), checkUpdate(7, false)])).toEqual([silent, interactive])
    expect(openRoutes()).toEqual([HOME])
  })

  it('opens the update page for a newer build', async () => {
    amendSystemInfo({ osName: 'android' })
    const sent = fakeServer(() => ({ code: 200, data: { versionNum: '184', info: '更快' } }))
    expect(await checkUpdate(7)).toHaveProperty('code', 200)
    // Runs what is due at once, so that the update page is open before the routes are read.
    await vi.advanceTimersByTimeAsync(0)
    expect(sent[0]?.fields.platform).toBe('1')
    // The build number arrives as the text '184' and is stored as a number.
    expect(storage.get('__package_info__')).toMatchObject({ version: 184, contents: '更快' })
    expect(openRoutes()).toEqual([HOME, '/pages/tabBar/upgrade-popup'])
  })
})

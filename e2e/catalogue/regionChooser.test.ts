/*
 * Checks how a tapped city or district ends up in storage and which page is on top afterwards. A
 * city leads to a request for its districts, the region is stored with the first of them and the
 * chooser closes; the coordinates come from a separate call that may finish later. Several tests
 * hold or replace one of these answers to catch the moment in between. openChooser puts another
 * page below the chooser, so that a page closed too few or too many shows in the stack.
 */
import type { Operation } from '@/api'
import { expect, test, type App } from '../harness'

const BELOW = '/pagesE/goods/goods'
const CHOOSER = '/pagesB/home/chooseArea'
const AREAS = 'app/index/get_location'
const PLACE = 'app/index/get_Longitude_and_latitude'

/**
 * A complete former place. Tests start from it to see which parts a new choice replaces and which
 * must survive.
 */
const HANGZHOU = {
  region: { city: '杭州市', city_GroupID: '330100', district: '西湖区', district_GroupID: '330106' },
  longitude: '120.1',
  latitude: '30.2',
}

async function openChooser(app: App, storage = {}) {
  await app.open(BELOW, { storage })
  await app.go(CHOOSER)
  // The city list has to be there before a test holds or changes the areas call, since the
  // districts come from that same operation.
  await expect(app.button('北京市')).toBeVisible()
}

test('a city is stored with its first district, and the page does not wait for coordinates', async ({
  app,
  server,
}) => {
  // With the coordinates held, the region must be stored and the page closed without them;
  // longitude may appear only after the release.
  const release = server.hold(PLACE)
  await openChooser(app)
  await expect(app.top.getByText('当前位置')).toHaveCount(0)
  // The second tap of the pair must neither choose again nor close the page below.
  await app.doubleTap(app.button('北京市'))
  await app.expectStack(BELOW)
  // The first request has an empty id and brings the cities; the second carries the id of the
  // tapped city and brings its districts.
  expect(server.sent(AREAS).map(({ GroupID }) => GroupID)).toEqual(['', '110100'])
  const stored = await app.stored()
  expect(stored.region).toEqual({ city: '北京市', city_GroupID: 110100, district: '东城区', district_GroupID: 110101 })
  expect(stored).not.toHaveProperty('longitude')

  release()
  await expect.poll(() => app.stored()).toMatchObject({ longitude: '116.411000', latitude: '39.900000' })
})

test('the home tab asks for every section with the new place', async ({ app, server }) => {
  const SECTIONS = ['INFO', 'SV', 'MS', 'IN', 'MK', 'DS', 'SL'].map((name) => `app.index.index_${name}` as Operation)
  await app.open('/pages/tabBar/home', { storage: HANGZHOU })
  await app.go(CHOOSER)
  // The coordinates arrive after the home tab is back on top, so it has to send its calls with a
  // place that was not known when it was shown.
  const release = server.hold(PLACE)
  await app.button('北京市').tap()
  await app.expectStack('/pages/tabBar/home')
  release()
  // The last request of each section counts, as the earlier ones still carry the former longitude
  // 120.1.
  const latest = () => SECTIONS.map((section) => server.sent(section).at(-1)?.longitude)
  await expect.poll(latest).toEqual(Array(7).fill('116.411000'))
})

test('a district keeps the city; an answer without coordinates keeps the former ones', async ({ app, server }) => {
  server.answer(PLACE, { code: 200, data: {} })
  await openChooser(app, HANGZHOU)
  await expect(app.top.getByText('当前位置：杭州市 西湖区')).toBeVisible()
  await app.button('切换区县').tap()
  await expect(app.top.getByRole('button', { pressed: true })).toHaveText(['西湖区', '杭州市'])

  // The wait is set up before the tap so that the answer cannot slip by. Once its body has
  // arrived, storage can be checked for coordinates that a bare answer might have wiped out.
  const answered = app.page.waitForResponse((answer) => !!answer.request().postData()?.includes('GroupID=330108'))
  await app.button('滨江区').tap()
  await (await answered).finished()
  await app.expectStack(BELOW)
  const region = { ...HANGZHOU.region, district: '滨江区', district_GroupID: 330108 }
  expect(await app.stored()).toMatchObject({ ...HANGZHOU, region })
})

for (const [outcome, answer] of [
  ['is refused', { code: 109, message: '系统繁忙' }],
  ['has no district', { code: 200, data: { xian: [] } }],
] as const) {
  test(`a city that ${outcome} stores nothing and offers no district of the former city`, async ({ app, server }) => {
    await openChooser(app, HANGZHOU)
    await app.button('切换区县').tap()
    // The answer is replaced after the cities and the former districts are drawn, so it meets just
    // the request for the new city.
    server.answer(AREAS, answer)
    const answered = app.page.waitForResponse((reply) => !!reply.request().postData()?.includes('GroupID=110100'))
    await app.button('北京市').tap()
    await (await answered).finished()
    // The heading names the new city without a district, while storage still holds the former
    // place in full.
    await expect(app.top.getByText('当前位置')).toHaveText('当前位置：北京市')
    await expect(app.button('西湖区')).toHaveCount(0)
    await app.expectStack(BELOW, CHOOSER)
    expect(await app.stored()).toMatchObject(HANGZHOU)
  })
}

test("leaving before a city's answer stores nothing and closes no other page", async ({ app, server }) => {
  await openChooser(app)
  // The answer comes after the chooser has been left. It must not store the city, nor close the
  // page that is now on top.
  const release = server.hold(AREAS)
  const answered = app.page.waitForResponse((reply) => !!reply.request().postData()?.includes('GroupID=110100'))
  await app.button('北京市').tap()
  await app.back()
  release()
  await (await answered).finished()
  await app.expectStack(BELOW)
  expect(await app.stored()).not.toHaveProperty('region')
})

test('the letter index leads to its group and follows the list; a filter holds until the next search', async ({
  app,
}) => {
  const marked = app.top.locator('.van-index-bar__index--active')
  await openChooser(app)
  await app.top.locator('[data-index=Z]').tap()
  await expect(app.button('珠海市')).toBeInViewport()
  // 扬州市 belongs to the group just before Z, so its absence shows that the list stopped at Z and
  // not somewhere above.
  await expect(app.button('扬州市')).not.toBeInViewport()
  await expect(marked).toHaveText('Z')

  await app.top.getByRole('searchbox').fill('南')
  await app.button('搜索').tap()
  // Clearing the box alone must not lift the filter; the next search does, and the mark then
  // returns to A.
  await app.top.getByRole('searchbox').clear()
  await expect(app.top.locator('.cities')).toHaveText(/^\s*济南市\s*南京市\s*南平市\s*南通市\s*$/)
  await app.button('搜索').tap()
  await expect(marked).toHaveText('A')
})

test('the letters stand in the order of the alphabet, however they arrive', async ({ app, server }) => {
  const city = (GroupID: number, G_CName: string) => [{ GroupID, G_CName }]
  // The letters arrive as H, Z, B and must be shown as B, H, Z.
  const list = { H: city(1, '杭州市'), Z: city(2, '珠海市'), B: city(3, '北京市') }
  server.answer('app/index/get_location', { code: 200, data: { list } })
  await app.open('/pagesB/home/chooseArea')
  await expect(app.top.locator('[data-index]')).toHaveText(['B', 'H', 'Z'])
})

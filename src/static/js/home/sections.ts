/*
 * Fills the home page's state from seven independent requests. `loadSections` waits for the
 * location, settles the coordinates that every request sends, then starts the requests side by
 * side. Each goes through `load`, which runs it in that section's own loader, hands the data to a
 * callback that writes to the shared page object, and clears the common loading flag. The banner
 * and icon section also keeps a background loop that asks again after a lost connection.
 */
import type { ApiEnvelope, Sparse } from '@/api'
import type { BannerEntry, Coordinates, DistributionGoods, HomeNavEntry, HomeSeckillSlot } from '@/api/home'
import type { MarketingEntry, ServiceZone } from '@/api/home'
import type { PointsGoods } from '@/api/points'
import type { Deadline } from '@/common/countdown'
import { quietly, unanswered } from '@/common/guard'
import { getHasGrade } from '@/common/launch'
import { createLoader } from '@/common/loader'
import { located } from '@/common/region'
import { postPublic } from '@/common/req/request'
import { storedPosition } from '@/common/stores'
import { listOf } from '@/common/values'
import { NO_CONNECTION } from '@/platform/feedback'
import { nextAnswer } from '@/platform/http'
import { callingPage, type Page } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { CUSTOMER_SERVICE } from './links'
import { nextTurn } from './nextTurn'

const GOODS_PER_SLOT = 4

export const createSections = () => ({
  banner: [] as BannerEntry[],
  nav_list: [] as HomeNavEntry[],
  serviceAreaList: [] as ServiceZone[],
  Seckill_list: [] as HomeSeckillSlot[],
  Marketing_list: [] as MarketingEntry[],
  Integral_list: [] as PointsGoods[],
  distribution_list: [] as DistributionGoods[],
  coordinates: { longitude: '116.403963', latitude: '39.915119' } as Coordinates,
  /** Until any of the calls has been answered, or all have failed. */
  loading: true,
  loaders: {
    INFO: createLoader(),
    SV: createLoader(),
    MS: createLoader(),
    IN: createLoader(),
    MK: createLoader(),
    DS: createLoader(),
    SL: createLoader(),
  },
  setCountDown: (_moment?: Deadline) => {},
})

export type Sections = ReturnType<typeof createSections>

/** What to say when not one section could be loaded. */
export function failureOf({ loaders }: Sections): string {
  // A section that has loaded before does not count as failed when a later attempt fails, so a
  // single loaded section keeps the result empty.
  const allFailed = Object.values(loaders).every(({ failure, loaded }) => failure && !loaded)
  return allFailed ? loaders.INFO.failure : ''
}

/** Loads all sections side by side, each drawn as its answer comes. Settles with the banners. */
export async function loadSections(page: Sections): Promise<void> {
  // Taken before the first await, because the user may have moved to another page by the time the
  // location is settled.
  const home = callingPage()
  await located()
  // Must come before the requests: each reads `page.coordinates` at the moment it asks.
  syncCoordinates(page)
  void getHasGrade()
  const banners = newINFO(page, home)
  for (const section of [newSV, newMS, newIN, newMK, newDS, newSL]) void section(page)
  return banners
}

async function load<T>(
  page: Sections,
  section: keyof Sections['loaders'],
  ask: () => Promise<ApiEnvelope<T>>,
  take: (data: Sparse<T>) => void,
) {
  // An answer without data leaves the section as it was.
  const answer = await page.loaders[section].run(ask, (data) => data && take(data))
  // The first answer ends the common loading state. Without one it ends only when no loader is
  // running any more.
  if (answer || Object.values(page.loaders).every(({ loading }) => !loading)) page.loading = false
}

function syncCoordinates(page: Sections) {
  // Without a stored longitude, the page's default position is written to storage instead.
  if (storage.get('longitude')) {
    page.coordinates = storedPosition()
  } else {
    storage.set('longitude', page.coordinates.longitude)
    storage.set('latitude', page.coordinates.latitude)
  }
}

/**
 * Shared by all calls of `newINFO`. When a second call raises it from 1 to 2, the first call's
 * retry loop no longer matches and stops.
 */
let latestINFO = 0

async function newINFO(page: Sections, home: Page | undefined) {
  const { INFO } = page.loaders
  const ask = () => postPublic('app.index.index_INFO', page.coordinates)
  const show = (answer: typeof ask) =>
    load(page, 'INFO', answer, ({ banner, nav_list }) => {
      page.banner = listOf(banner)
      if (nav_list)
        page.nav_list = listOf(nav_list).map((entry) =>
          entry.url === CUSTOMER_SERVICE ? { ...entry, openType: 'contact' } : entry,
        )
    })
  const own = ++latestINFO
  const isWanted = () => own === latestINFO && home?.isTop && !failureOf(page)
  // Taken before the request goes out, so that an answer arriving while it runs is not missed.
  let answered = nextAnswer()
  await show(ask)

  // The icons are the only way to many pages. What is on screen stays until they have come.
  void quietly(async () => {
    while (INFO.failure === NO_CONNECTION && !INFO.loaded) {
      await answered
      if (!isWanted()) return
      // Renewed before asking again, for the same reason; otherwise the next round would pass at
      // once on the old promise.
      answered = nextAnswer()
      // Asked outside the loader, which therefore keeps its state through a failed retry. Only an
      // answer that has arrived is passed through it.
      const answer = await ask().catch(unanswered)
      if (answer && isWanted()) await show(async () => answer)
    }
  })
}

function newSV(page: Sections) {
  const ask = () => postPublic('app.index.index_SV', page.coordinates)
  return load(page, 'SV', ask, ({ serveZoneList }) => (page.serviceAreaList = listOf(serveZoneList)))
}

function newMS(page: Sections) {
  const ask = () => postPublic('app.index.index_MS', page.coordinates)
  return load(page, 'MS', ask, ({ Seckill_list: slots }) => {
    // No slots leaves the previous list standing. Otherwise a slot with six goods keeps four, and
    // a slot with none is dropped.
    if (!slots?.length) return
    page.Seckill_list = listOf(slots)
      .map((slot) => ({ ...slot, list: listOf(slot.list).slice(0, GOODS_PER_SLOT) }))
      .filter(({ list }) => list.length)
  })
}

function newIN(page: Sections) {
  const ask = () => postPublic('app.index.index_IN', page.coordinates)
  return load(page, 'IN', ask, ({ Integral_list }) => (page.Integral_list = listOf(Integral_list)))
}

function newMK(page: Sections) {
  const ask = () => postPublic('app.index.index_MK', page.coordinates)
  return load(page, 'MK', ask, ({ Marketing_list }) => {
    if (!Marketing_list) return
    page.Marketing_list = listOf(Marketing_list)
    page.setCountDown(nextTurn(page.Marketing_list))
  })
}

function newDS(page: Sections) {
  const ask = () => postPublic('app.index.index_DS', page.coordinates)
  return load(page, 'DS', ask, ({ distribution_list }) => {
    const goods = listOf(distribution_list?.list)
    // An empty list keeps the goods already shown, whereas the points goods are replaced by
    // whatever comes.
    if (goods.length) page.distribution_list = goods
  })
}

/** No section shows these counters. */
function newSL(page: Sections) {
  const ask = () => postPublic('app.index.index_SL', page.coordinates)
  return load(page, 'SL', ask, () => {})
}

/*
 * Runs a store's front: it feeds the tabs, takes over a newly chosen pickup store and follows or
 * unfollows the store. The page object is the shared state. A tab's first page puts the store's
 * record into `page.home`, and following changes `collection_status` there before the server has
 * answered.
 */
import type { Numeric, Sparse } from '@/api'
import type { StoreHomepage, StoreRow, StoreTab } from '@/api/stores'
import { isLogin, type GateHost } from '@/common/gate'
import { guard } from '@/common/guard'
import type { PageSource } from '@/common/pagedList'
import { post, postPublic } from '@/common/req/request'
import { referral, webLink } from '@/common/share'
import { storedPosition } from '@/common/stores'
import { toast } from '@/platform/feedback'
import { storage } from '@/platform/storage'

declare module '@/platform/storage' {
  interface StorageKeys {
    /** The pickup store that the buyer has just chosen. */
    shop_address_id: Numeric
  }
}

export interface StoreFront extends GateHost {
  shop_id: string
  shop_address_id: Numeric
  home: Sparse<StoreHomepage> | undefined
  fastTap: boolean
  axios(): Promise<unknown>
}

/** A tab's first page comes with the store's own record. Only goods have further pages. */
export function tabSource(page: StoreFront, type: StoreTab): PageSource<StoreRow, StoreHomepage> {
  // `shop_id` is fixed when the source is made, while `page.shop_address_id` is read at each
  // request, so a pickup store taken later still counts.
  const { shop_id } = page
  return {
    ask: (number) =>
      number === 1
        ? postPublic(
            'app/mch/store_homepage',
            { shop_id, shop_list_id: page.shop_address_id, type, ...storedPosition() },
            'm',
          )
        : postPublic('app/mch/store_homepage_load', { pagesize: 10, page: number, shop_id, type }, 'm'),
    rows(data, number) {
      if (number === 1) page.home = data
      return data.list
    },
    // No real count: Infinity leaves types 1 and 2 open to further pages, and 0 rules them out for
    // the others.
    total: () => (type === 1 || type === 2 ? Infinity : 0),
  }
}

export function takePickupStore(page: StoreFront) {
  // With nothing stored, the page keeps the store it has.
  page.shop_address_id = storage.get('shop_address_id') || page.shop_address_id
  // Makes the choice count once; left in storage, it would override the page's store again at the
  // next call.
  storage.remove('shop_address_id')
}

/** The star turns at once; the reload brings the server's own word and the new count. */
export function toggleFollow(page: StoreFront) {
  return guard(page, (rest) =>
    isLogin(page, async () => {
      const { home = {}, shop_id } = page
      // Kept to undo the change below when the request fails or is refused.
      const before = home.collection_status
      // '0', 0 and a missing status become 1; '1' becomes 0.
      home.collection_status = Number(before) ? 0 : 1
      const { code, message } = await post('app/mch/collection_shop', { shop_id }, 'm').catch((error: unknown) => {
        home.collection_status = before
        // It may have arrived.
        void page.axios()
        // Leaves the callback, as the steps below need an answer.
        throw error
      })
      // A refusal is an answer, so the old status is restored without a reload.
      if (code !== 200) return void (home.collection_status = before)
      toast(message)
      rest()
      await page.$page.conclude(1500, () => page.axios())
    }),
  )
}

export const storeLink = (shop_id: Numeric) => webLink('pagesA/store/store', { is_share: true, shop_id, ...referral() })

import type { Numeric } from '@/api'
import { gateOf, LOGIN, type GateHost } from '@/common/gate'
import { guard } from '@/common/guard'
import { post } from '@/common/req/request'
import { later } from '@/common/util'
import { language } from '@/language'
import { toast } from '@/platform/feedback'

export const favouriteState = () => ({
  collection: false,
  collection_id: '' as Numeric,
  /** The star rests for a second, or a double tap would undo itself. The other buttons need not wait that long. */
  starTap: true,
})

export type FavouriteHost = GateHost &
  ReturnType<typeof favouriteState> & {
    fastTap: boolean
    pro_id: Numeric
    is_jifen?: boolean
    /** Loads the product again: a refused star is out of date, after a lost answer or a tap on another phone. */
    _axios(): unknown
  }

export function Tolvane_collection(page: FavouriteHost) {
  const toggle = () => gateOf(page)?.handleAfterAuth(page, LOGIN, page.collection ? remove : add, page)
  return guard(page, (rest) => Promise.all([guard(page, toggle).then(rest), later(1000)]), 'starTap')
}

const kindOf = (page: FavouriteHost) => (page.is_jifen ? 2 : undefined)

async function add(page: FavouriteHost) {
  const { code, data } = await post('app/addFavorites/index', { pro_id: page.pro_id, type: kindOf(page) })
  if (code !== 200) return void page._axios()
  page.collection = true
  page.collection_id = data?.collection_id ?? ''
  toast(language.toasts.goodsDetailed.szOk, 1000)
}

async function remove(page: FavouriteHost) {
  const { code, message } = await post('app/addFavorites/removeFavorites', {
    collection: [page.collection_id],
    type: kindOf(page),
  })
  if (code !== 200) return void page._axios()
  page.collection = false
  toast(message, 1000)
}

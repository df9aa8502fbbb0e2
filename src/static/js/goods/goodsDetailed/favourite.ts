import type { Numeric } from '@/api'
import { gateOf, LOGIN_AND_RETURN, type GateHost } from '@/common/gate'
import { guard, quietly } from '@/common/guard'
import { post, postPublic } from '@/common/req/request'
import { later } from '@/common/util'
import { assign } from '@/common/values'
import { language } from '@/language'
import { toast } from '@/platform/feedback'
import { productRequest, starOf, type ProductKind } from './loading'

export const favouriteState = () => ({
  collection: false,
  collection_id: '' as Numeric,
  /** The star rests for a second, or a double tap would undo itself. The other buttons need not wait that long. */
  starTap: true,
})

export type FavouriteHost = GateHost &
  ProductKind &
  ReturnType<typeof favouriteState> & { fastTap: boolean; is_jifen?: boolean }

export function Tolvane_collection(page: FavouriteHost) {
  const toggle = () => gateOf(page)?.handleAfterAuth(page, LOGIN_AND_RETURN, page.collection ? remove : add, page)
  return guard(page, (rest) => Promise.all([guard(page, toggle).then(rest), later(1000)]), 'starTap')
}

const kindOf = (page: FavouriteHost) => (page.is_jifen ? 2 : undefined)

/** A refused star is out of date, after a lost answer or a tap on another phone. */
async function renewStar(page: FavouriteHost) {
  const answer = await quietly(() => postPublic('app/product/index', productRequest(page)))
  if (answer?.code === 200) assign(page, starOf(answer.data ?? {}))
}

async function add(page: FavouriteHost) {
  const { code, data } = await post('app/addFavorites/index', { pro_id: page.pro_id, type: kindOf(page) })
  if (code !== 200) return renewStar(page)
  page.collection = true
  page.collection_id = data?.collection_id ?? ''
  toast(language.toasts.goodsDetailed.szOk, 1000)
}

async function remove(page: FavouriteHost) {
  const { code, message } = await post('app/addFavorites/removeFavorites', {
    collection: [page.collection_id],
    type: kindOf(page),
  })
  if (code !== 200) return renewStar(page)
  page.collection = false
  toast(message, 1000)
}

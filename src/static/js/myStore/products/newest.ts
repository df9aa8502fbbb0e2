import type { Numeric } from '@/api'
import { postDirect } from '@/common/req/request'
import { sessionToken } from '@/common/session'
import { listOf } from '@/common/values'
import { withOwnStore } from '../ownStore'

const ask = (shop_id: Numeric) =>
  postDirect('app/mch/my_merchandise', { access_id: sessionToken(), shop_id, type: 1 }, 'm')

/**
 * The first page of the own range. What was sent without an answer has arrived if it shows there, under an id that was
 * not there before. Nothing when the server does not say: no merchant has asked for it, so a refusal needs no word.
 */
export async function newestProducts(shop_id?: Numeric) {
  const { code, data } = await (shop_id ? ask(shop_id) : withOwnStore(ask))
  return code === 200 ? listOf(data?.list) : undefined
}

import type { Numeric } from '@/api'
import { listOf } from '@/common/values'
import { postMerchant } from '../ownStore'

/**
 * The first page of the own range. What was sent without an answer has arrived if it shows there, under an id that was
 * not there before. Nothing when the server does not say.
 */
export async function newestProducts(shop_id?: Numeric) {
  const { code, data } = await postMerchant('app/mch/my_merchandise', { type: 1 }, { shop_id })
  return code === 200 ? listOf(data?.list) : undefined
}

import type { Data, Fields, Numeric, Operation } from '@/api'
import type { DistributionGoods } from '@/api/home'
import { formatMoney } from '@/common/money'
import { nameFields } from '@/common/req/operation'
import { client } from '@/common/req/request'
import { navigateTo, redirectTo } from '@/platform/pages'
import { store } from '@/store'

/** A whole amount gets two decimals; any other stays as the server wrote it. */
export const padded = (amount: Numeric | null | undefined) =>
  /^\d+$/.test(String(amount)) ? formatMoney(amount) : (amount ?? '')

const NO_RECORDS = 103

/** For the lists of the distribution's server, which ends them by a code of its own. */
export const postForList = <K extends Operation>(operation: K, fields: Fields<K>) =>
  client.post<Data<K>>({ data: { ...nameFields(operation), ...fields }, nothingLeft: NO_RECORDS })

export const askGoods = (start: number, shop_id?: string) =>
  postForList('app/commproduct/listdetail', {
    cid: '',
    pro: '',
    product_title: '',
    distributor_id: '',
    sort_key: 'volume',
    queue: 2,
    start,
    shop_id,
  })

export function _goods({ id, p_id }: DistributionGoods) {
  store.SET_PRO_ID(id)
  return navigateTo('/pagesE/goods/goodsDetailed', { isDistribution: true, toback: true, pro_id: p_id, fx_id: id })
}

/** For the user who closes the sign-in popup. */
export const getCancel = () => redirectTo('/pages/tabBar/my')

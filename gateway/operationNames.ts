import type { Operation } from '@/api'

/** Where a legacy operation's name travels. "beside": in `app`, while `m` says something else. */
type Place = 'app' | 'm' | 'both' | 'beside'

const NAMED_IN_M =
  /^app\/(auction|bargain|groupbuy|invitation ?|mch|platform_activities|pthd_groupbuy|subtraction)\/|^app\/getcode\/share/

const OTHERS: Partial<Record<Operation, Place[]>> = {
  'app/order/order_details': ['app', 'm', 'both'],
  'app/groupbuy/order_details': ['m', 'both'],
  'app/pthd_groupbuy/order_details': ['m', 'both'],
  'app/bargain/order_details': ['m', 'both'],
  'app/groupbuy/del_order': ['both'],
  'app/pthd_groupbuy/del_order': ['both'],
  'app/pay/alipay': ['m'],
  'app/pay/wallet_pay': ['both'],
  'app/mch/apply': ['app', 'both'],
  // A picture's upload, whose own name stays in `m`.
  'app/user/set_user': ['app', 'beside'],
  'app/getcode/index': ['beside'],
}

/** Whether the request names the operation as the operator's server knows it. */
export function isNamedRight(operation: Operation, { api, app, m }: Partial<Record<string, string>>) {
  if (!operation.includes('/')) return api === operation
  if (api !== undefined) return false
  const place = m === undefined ? 'app' : app === undefined ? 'm' : app === m ? 'both' : 'beside'
  return (OTHERS[operation] ?? [NAMED_IN_M.test(operation) ? 'm' : 'app']).includes(place)
}

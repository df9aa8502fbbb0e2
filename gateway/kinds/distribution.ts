import { refuse } from '../handlers'
import { defineOrderKind } from '../rules/orderKinds'
import { plainBasket } from '../rules/purchase'

defineOrderKind({
  type: 'FX',
  basket(fields, context) {
    const basket = plainBasket(fields, context)
    if (basket.items.some(({ goods }) => !goods.commission)) refuse('分销商品不存在')
    const referrer = context.shop.users.find(({ userId }) => userId === fields.fatherId)
    return { ...basket, marks: { referrerId: referrer?.id } }
  },
  // Without it the app would create an ordinary order.
  settlement: () => ({ is_distribution: 1 }),
})

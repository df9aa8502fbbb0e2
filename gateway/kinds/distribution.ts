/*
 * Sells goods that carry a commission and records who earns it. It takes the ordinary basket and
 * adds the referrer and the commissions as marks.
 */
import { refuse, sum } from '../handlers'
import { commissionsFor, referrerOf } from '../rules/distribution'
import { defineOrderKind } from '../rules/orderKinds'
import { plainBasket } from '../rules/purchase'

defineOrderKind({
  type: 'FX',
  basket(fields, context) {
    const { shop, user } = context
    const basket = plainBasket(fields, context)
    if (basket.items.some(({ goods }) => !goods.commission)) refuse('分销商品不存在')
    // Buyers cannot name themselves; without a valid name the referrer already on record counts.
    const named = shop.users.find((other) => other.userId === fields.fatherId && other !== user)
    const referrerId = named?.id ?? referrerOf(shop, user?.id)
    // Two pieces at 500 cents each make a base of 1000.
    const base = sum(basket.items, ({ goods, quantity }) => (goods.commission ?? 0) * quantity)
    // Drops any share that would fall to the buyer.
    const commissions = commissionsFor(shop, referrerId, base).filter(({ userId }) => userId !== user?.id)
    return { ...basket, marks: { referrerId, commissions } }
  },
  // Without it the app would create an ordinary order.
  settlement: () => ({ is_distribution: 1 }),
})

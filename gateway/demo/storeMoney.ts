/*
 * Adds the tea store's freight templates to the shop and fills its wallet ledger with past
 * collections and refunds. The figures derive from a counter, so every run gives the same amounts,
 * and only the times move with the shop's clock.
 */
import { byId } from '../handlers'
import type { Shop } from '../records'
import { yuan } from '../records/values'
import { HOUR, now } from '../rules/clock'

/** Goods that the tea store delivers itself. */
export const OWN_DELIVERY_GOODS = 22

const PAYERS = ['周远舟', '许小满', '顾长川', '苏晚晴']

export function seedStoreMoney(shop: Shop) {
  const id = shop.freightTemplates.length + 1
  const common = { storeId: 1, isDefault: false }
  shop.freightTemplates.push(
    { ...common, id, name: '商家配送', method: 1, rules: [{ freight: 0, provinces: ['浙江省', '福建省'] }] },
    {
      ...common,
      id: id + 1,
      name: '节日礼盒',
      method: 0,
      rules: [{ freight: yuan(6), provinces: ['上海市', '江苏省'] }],
    },
  )
  // Ties the goods to the first template pushed above.
  const goods = byId(shop.goods, OWN_DELIVERY_GOODS)
  if (goods) goods.freightTemplateId = id

  // Count 1 gives 38 + 47 = 85 yuan, 37.3 hours ago.
  for (let count = 1; count <= 24; count++) {
    const amount = yuan(38 + ((count * 47) % 160))
    const at = now(shop) - (24 + count * 13.3) * HOUR
    shop.walletLedger.push({ storeId: 1, kind: 'collection', amount, at, payer: PAYERS[count % PAYERS.length] })
    // Odd counts get a refund an hour later. It is at most 28 yuan, below the smallest collection
    // of 38.
    if (count % 2) shop.walletLedger.push({ storeId: 1, kind: 'refund', amount: -yuan(count + 5), at: at + HOUR })
  }
}

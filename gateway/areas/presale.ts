/*
 * Lists the goods on sale that have a presale and match the title, one page at a time, as flat
 * cards.
 */
import { money, ok, pageOf, type Area } from '../handlers'
import '../kinds/presale'
import { cheapestSku, matches } from '../rules/views'

export const presale = {
  'app/preSellGoods/getGoodsList': ({ pageNo, title }, { shop }) => {
    const offered = shop.goods.filter((goods) => goods.presale && goods.status === 'onSale' && matches(goods, title))
    // A goods whose deposit is absent or zero gets an empty string as its deposit.
    const goodsList = pageOf(offered, pageNo).map((goods) => ({
      id: goods.id,
      imgurl: goods.pictures[0],
      product_title: goods.title,
      price: money(cheapestSku(goods).price),
      deposit: goods.presale?.deposit ? money(goods.presale.deposit) : '',
      s_type: goods.recommended ? '1' : '',
    }))
    return ok({ goodsList })
  },
} satisfies Area

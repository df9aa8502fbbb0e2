import { money, ok, type Area } from '../handlers'
import { cheapestSku, onSale } from '../rules/views'

export const presale = {
  'app/preSellGoods/getGoodsList': (_fields, { shop }) => {
    const offered = onSale(shop).filter((goods) => goods.presale)
    const goodsList = offered.map((goods) => ({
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

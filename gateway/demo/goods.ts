import type { Goods, Sku } from '../records/goods'
import { figure, paragraphs, pic, yuan } from '../records/values'

/** A SKU as the catalogue writes it, with its price in yuan. */
interface Offer {
  attributes: Record<string, string>
  price: number
  stock: number
  picture?: string
}

export const offer = (attributes: Offer['attributes'], price: number, stock: number, picture?: string): Offer => ({
  attributes,
  price,
  stock,
  picture,
})

/** One offer for each value of an attribute, at that value's price. */
export const sizes = (name: string, prices: Record<string, number>, stock = 120): Offer[] =>
  Object.entries(prices).map(([value, price]) => offer({ [name]: value }, price, stock))

/** One offer for each colour, with that colour's picture. */
export const colours = (price: number, pictures: Record<string, string>, stock = 80): Offer[] =>
  Object.entries(pictures).map(([colour, picture]) => offer({ 颜色: colour }, price, stock, picture))

/** Each offer in every value of one more attribute, at that value's surcharge. */
export const times = (offers: Offer[], name: string, surcharges: Record<string, number>): Offer[] =>
  offers.flatMap(({ attributes, price, stock, picture }) =>
    Object.entries(surcharges).map(([value, more]) =>
      offer({ ...attributes, [name]: value }, price + more, stock, picture),
    ),
  )

export function goods(
  id: number,
  picture: string,
  title: string,
  subtitle: string,
  [storeId, categoryId]: [store: number, category: number],
  keywords: string,
  offers: Offer[],
  rest: Partial<Goods> = {},
): Goods {
  const [first, ...others] = offers.map((each, index): Sku => ({
    id: id * 100 + index + 1,
    attributes: each.attributes,
    price: yuan(each.price),
    listPrice: yuan(Math.ceil(each.price * 0.12) * 10 - 1),
    stock: each.stock,
    picture: pic(each.picture ?? picture),
  }))
  if (!first) throw new Error(`Goods ${id} has no SKU`)

  const cover = pic(picture)
  const variants = [...new Set(others.map((sku) => sku.picture))].filter((path) => path !== cover)
  const closeUp = pic(`${picture}-close`)
  return {
    id,
    title,
    subtitle,
    keywords: keywords.split(' '),
    storeId,
    categoryId,
    brandId: storeId,
    pictures: [cover, ...variants, closeUp],
    status: 'onSale',
    // Scattered, so that sorting by sales gives another order than sorting by age.
    sold: 30 + ((id * 1237) % 1900),
    recommended: id % 3 === 1,
    listedAt: `${new Date(Date.UTC(2024, 3, id * 3)).toISOString().slice(0, 10)} 10:00:00`,
    description:
      paragraphs(title, `${subtitle}。`) +
      [cover, ...variants, closeUp].map(figure).join('') +
      paragraphs('由会员企业直接发货，可开具发票。企业团购与定制请联系店铺客服。'),
    skus: [first, ...others],
    ...rest,
  }
}

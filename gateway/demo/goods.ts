import type { Presale } from './presales'
import { figure, paragraphs, pic, yuan, type Cents, type DateTime, type PicturePath } from './values'

export interface Sku {
  /** Unique in the whole shop: the goods id times 100, plus a count from 1. */
  id: number
  attributes: Record<string, string>
  price: Cents
  /** The price that is shown struck through. */
  listPrice: Cents
  /** What its store pays for it. Read it with `costOf`. */
  cost?: Cents
  stock: number
  picture: PicturePath
}

export interface Goods {
  id: number
  title: string
  subtitle: string
  keywords: string[]
  storeId: number
  /** Always a child category. */
  categoryId: number
  brandId: number
  /** The first is the main picture, and the cover where there is no other. */
  pictures: [PicturePath, ...PicturePath[]]
  video?: string
  /** What is waiting was never on the shelf, and no buyer sees it. Sold out is no status: it follows from the stock. */
  status: 'waiting' | 'onSale' | 'offShelf' | 'deleted'
  sold: number
  recommended: boolean
  listedAt: DateTime
  /** HTML */
  description: string
  skus: [Sku, ...Sku[]]
  /** What a distributor earns on each piece. Only goods that have it are distributed. */
  commission?: Cents
  /** The most pieces that one user may buy. */
  purchaseLimit?: number
  presale?: Presale
  /** Sold by its presale only: the catalogue leaves it out. */
  unlisted?: boolean
  /** Needs no address and no freight. */
  virtual?: boolean
  /** `taxRate` is in percent. */
  crossBorder?: { taxRate: number; taxIncluded: boolean }
  /** Can be collected at its store's pickup stores. */
  pickup?: boolean
  /** Without one it travels free. */
  freightTemplateId?: number

  // What only the product editor sets.
  cover?: PicturePath
  subcategoryId?: number
  /** Their order, which a record does not keep for a name such as "2024". */
  attributeNames?: string[]
  /** Edited away and without stock. Carts and campaigns may still name them. */
  retiredSkus?: Sku[]
  unit?: string
  stockWarning?: number
  barcode?: string
  weight?: string
  tags?: number[]
  positions?: number[]
  /** The member grade that it is bound to. */
  levelId?: number
  verification?: { address: string }
  /** Saved but not submitted, so it may not go on the shelf. */
  draft?: boolean
  /** The platform goods that it is a copy of. */
  pickedFrom?: number
}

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

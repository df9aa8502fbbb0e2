import type { Presale } from './presales'
import type { Cents, DateTime, PicturePath } from './values'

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

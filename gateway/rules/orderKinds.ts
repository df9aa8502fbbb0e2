import type { CreateOrderRequest, SettlementRequest } from '@/api/checkout'
import type { Cents, Goods, Instant, Order, OrderMarks, Shop, Sku } from '../records'
import { refuse, type Context } from '../handlers'
import type { CartLine } from './carts'
import type { PayTerms, WireFields } from './payments'
import type { Quote } from './pricing'

/** The fields of a settlement or of a creation. A kind with operations of its own may read others. */
export type PurchaseRequest = { [F in keyof (SettlementRequest & CreateOrderRequest)]?: string } & WireFields

export interface Item {
  goods: Goods
  sku: Sku
  quantity: number
  /** Of one piece; the SKU's own when absent. */
  price?: Cents
  points?: number
}

export interface Basket {
  items: Item[]
  /** They leave the cart when the order is created. */
  cartLines?: CartLine[]
  /** In place of the buyer's own; 1 for none. */
  memberRate?: number
  distributorRate?: number
  marks?: OrderMarks
}

/** All that one kind of order does differently. Only `type` and `basket` are a must. */
export interface OrderKind extends PayTerms {
  /** The `type` or `product_type` of its requests, and the beginning of its order numbers. */
  type: string
  /** Takes a request that names no type. */
  recognises?(fields: PurchaseRequest): boolean
  /** What is bought and at which price, alike for settlement and creation. Refuses what the kind forbids. */
  basket(fields: PurchaseRequest, context: Context): Basket
  /** "pickers": one for each store and one for the platform's coupons and reductions. "list": one of all. */
  coupons?: 'pickers' | 'list'
  /** Members that its settlement has besides the usual ones, or in their place. */
  settlement?(shop: Shop, quote: Quote): object
  /** What must be paid now; all that is unpaid when absent. */
  due?(shop: Shop, order: Order): Cents
  /** Refuses a payment for which it is too early or too late. */
  checkPayment?(shop: Shop, order: Order): void
  /** When it closes unpaid (`Infinity` for never); after the mall's `orderFailure` minutes when absent. */
  closesAt?(shop: Shop, order: Order): Instant
  /** What of its payments is not given back on closing. */
  forfeit?(shop: Shop, order: Order): Cents
  /** Members that a row of `app/order/index` and the details have besides the usual ones, or in their place. */
  row?(shop: Shop, order: Order): object
  detail?(shop: Shop, order: Order, fields: WireFields): object
  /** These three run after the book's own step, may set another status, and must not refuse. */
  created?(shop: Shop, order: Order): void
  paid?(shop: Shop, order: Order): void
  closed?(shop: Shop, order: Order): void
}

const kinds = new Map<string, OrderKind>()

/** Makes a kind known to the settlements, the creation and the book. Its area must import its file. */
export function defineOrderKind(kind: OrderKind): OrderKind {
  if (kinds.has(kind.type)) throw new Error(`Two kinds of order are called ${kind.type}`)
  kinds.set(kind.type, kind)
  return kind
}

export function kindFor(fields: PurchaseRequest): OrderKind {
  const type = fields.type || fields.product_type
  const recognised = type ? undefined : [...kinds.values()].find((kind) => kind.recognises?.(fields))
  return recognised ?? kinds.get(type || 'GM') ?? refuse('订单类型不存在')
}

/** A demo order of a type that no file defines behaves like an ordinary one. */
export const kindOf = (order: Order): Partial<OrderKind> => kinds.get(order.type) ?? {}

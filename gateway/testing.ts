import type { Data, Fields, Operation } from '@/api'
import { handlers } from './areas'
import type { Shop } from './records'
import { Refusal, type Context, type Reply } from './handlers'
import { catchUp } from './rules/clock'

export function userOf(shop: Shop, account: string) {
  const user = shop.users.find((candidate) => candidate.account === account)
  if (!user) throw new Error(`The demo shop has no account "${account}"`)
  return user
}

/** A request of this account, or of a visitor. */
export function contextOf(shop: Shop, account?: string): Context {
  const user = account ? userOf(shop, account) : undefined
  return {
    shop,
    user,
    token: account ?? '',
    origin: 'http://gateway.test',
    file: undefined,
    filePart: undefined,
    log() {},
  }
}

/** Calls handlers as this account, without HTTP. A refusal comes back as its reply, so look at `code`. */
export const callerOf =
  (shop: Shop, account?: string) =>
  <K extends Operation>(operation: K, fields: Partial<Fields<K>> = {}) => {
    const wire = Object.entries(fields).flatMap(([key, value]) => (value === undefined ? [] : [[key, String(value)]]))
    const handler = handlers[operation] as (fields: object, context: Context) => unknown
    type Answer = Reply & { data: Data<K> }
    catchUp(shop)
    try {
      return handler(Object.fromEntries(wire), contextOf(shop, account)) as Answer
    } catch (error) {
      if (error instanceof Refusal) return error.reply as Answer
      throw error
    }
  }

/** The `product` text of a direct purchase: of the goods' first SKU, unless another is named. */
export const productOf = (goodsId: number, num = 1, skuId = goodsId * 100 + 1) =>
  JSON.stringify([{ pid: goodsId }, { cid: skuId }, { num }, {}])

import type { Data, Fields, Operation } from '@/api'
import type { Cents, Shop, User } from './demo'

export interface Reply<T = unknown> {
  code: number
  message: string
  data?: T
}

export interface Context {
  shop: Shop
  origin: string
  /** The `access_id` that came with the request; empty for a visitor. */
  token: string
  /** The token's user, if it has one. */
  user: User | undefined
  /** The file of an upload. */
  file: File | undefined
  log(line: string): void
}

/** On the wire every field is a text, and any may be missing. */
export type Wire<K extends Operation> = { [F in keyof Fields<K>]?: string }

export type Handlers = {
  [K in Operation]: (fields: Wire<K>, context: Context) => Reply<Data<K>> | Promise<Reply<Data<K>>>
}

/** What the file of an area `satisfies`. */
export type Area = Partial<Handlers>

export const ok = <T = undefined>(data?: T, message = '操作成功'): Reply<T> => ({ code: 200, message, data })

export class Refusal extends Error {
  constructor(readonly reply: Reply) {
    super(reply.message)
  }
}

/** Ends the handler with a code other than 200. */
export function refuse(message: string, code = 109, data?: unknown): never {
  throw new Refusal({ code, message, data })
}

export const signedIn = ({ user }: Context): User => user ?? refuse('登录已过期，请重新登录', 203)

/** State that an area keeps beside the shop's records. It starts afresh with every shop. */
export function perShop<T>(create: (shop: Shop) => T): (shop: Shop) => T {
  const states = new WeakMap<Shop, T>()
  return (shop) => {
    if (!states.has(shop)) states.set(shop, create(shop))
    return states.get(shop) as T
  }
}

export const byId = <T extends { id: number }>(records: T[], id: string | number | undefined) =>
  records.find((record) => record.id === Number(id))

export function pageOf<T>(rows: T[], page: string | undefined, size: string | number = 10): T[] {
  const [number, length] = [Math.max(Number(page) || 1, 1), Number(size) || 10]
  return rows.slice((number - 1) * length, number * length)
}

/** An amount as the server writes it: "12.50". */
export const money = (amount: Cents) => (amount / 100).toFixed(2)

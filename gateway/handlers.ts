import type { Beside, Data, Fields, Operation } from '@/api'
import type { Cents, Shop, User } from './records'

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
  /** The name of the multipart part that held it. */
  filePart?: string
  log(line: string): void
}

/** On the wire every field is a text, and any may be missing. */
export type Wire<K extends Operation> = { [F in keyof Fields<K>]?: string }

/** An operation with members beside `data` adds them to its reply, or answers with them alone. */
type ReplyTo<K extends Operation> = (Reply<Data<K>> & Beside<K>) | (unknown extends Beside<K> ? never : Beside<K>)

export type Handlers = {
  [K in Operation]: (fields: Wire<K>, context: Context) => ReplyTo<K> | Promise<ReplyTo<K>>
}

/** What the file of an area `satisfies`. */
export type Area = Partial<Handlers>

type Joined<Union> = (Union extends unknown ? (area: Union) => void : never) extends (all: infer All) => void
  ? All
  : never

/** One table of all areas' handlers. Two answers to one operation would hide one another, so that throws. */
export function joinAreas<Areas extends Record<string, Area>>(areas: Areas) {
  const operations = Object.values(areas).flatMap(Object.keys)
  const twice = operations.find((operation, at) => operations.indexOf(operation) !== at)
  if (twice) throw new Error(`Two areas answer ${twice}`)
  return Object.assign({}, ...Object.values(areas)) as Joined<Areas[keyof Areas]>
}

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

/** For the operations that answer a visitor with 404, not with the usual 203. */
export const signedInOr404 = ({ user }: Context): User => user ?? refuse('请先登录', 404)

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

export const nextId = (records: { id: number }[]) => Math.max(0, ...records.map(({ id }) => id)) + 1

export const sum = <T>(rows: T[], amount: (row: T) => number) => rows.reduce((total, row) => total + amount(row), 0)

export function pageOf<T>(rows: T[], page: string | undefined, size: string | number = 10): T[] {
  const number = Math.max(Number(page) || 1, 1)
  const length = Number(size) || 10
  return rows.slice((number - 1) * length, number * length)
}

/** An amount as the server writes it: "12.50". */
export const money = (amount: Cents) => (amount / 100).toFixed(2)

/** The same where the server sends a number: 12.5. */
export const inYuan = (amount: Cents) => Number(money(amount))

/** Reads an amount of a request. NaN, which equals no amount, for all that is not one. */
export const cents = (text = ''): Cents => (/^\d+(\.\d+)?$/.test(text) ? Math.round(Number(text) * 100) : NaN)

/** Reads a field that holds JSON text. */
export function parsed<T>(text = '', refusal = '参数错误'): T {
  try {
    return (JSON.parse(text) as T | null) ?? refuse(refusal)
  } catch {
    return refuse(refusal)
  }
}

/** The same for a list of records or texts; an empty field is an empty list. */
export function listFrom<T>(text = ''): T[] {
  const list = parsed<T[]>(text || '[]')
  return Array.isArray(list) && list.every(Boolean) ? list : refuse('参数错误')
}

/** Reads a field whose entries are joined by ",". */
export const entriesIn = (text = '') => text.split(',').filter(Boolean)

export const idsOf = (text?: string) => entriesIn(text).map(Number)

export const mobileFrom = (text = '') => (/^1[3-9]\d{9}$/.test(text) ? text : refuse('手机号码格式不正确'))

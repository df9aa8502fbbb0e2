// Payments that may have been made, though the server has not said so yet. They outlive their page and the app.
import type { Numeric } from '@/api'
import { serverNow } from '@/platform/clock'
import { storage } from '@/platform/storage'

declare module '@/platform/storage' {
  interface StorageKeys {
    /** When each payment in doubt was made, by the thing bought. Another user's sign-in removes it. */
    paymentDoubts: Record<string, number[]>
  }
}

export const SECOND_PAYMENT = '上一笔支付的结果还在确认中。如已扣款，请勿重复支付。'

/** By then the server has learned of every payment that was made. */
const LONGEST = 24 * 3_600_000

function doubts() {
  const own: Record<string, number[]> = {}
  for (const [key, times] of Object.entries(storage.get('paymentDoubts') || {})) {
    // Earlier versions stored their number.
    const open = [times].flat().filter((time) => serverNow() - time < LONGEST)
    if (open.length) own[key] = open
  }
  return own
}

/** `part` only for an order that is paid in parts, each of which has its own doubt. */
export const orderKey = (order_id: Numeric | undefined, part?: string) =>
  order_id ? ['order', order_id, part].filter(Boolean).join(':') : undefined

const isOf = (thing: string, key: string) => `${key}:`.startsWith(`${thing}:`)

/** Without a known part, an order heeds the doubts of all its parts; and a part those about the whole order. */
export const isDoubtful = (key: string | undefined) =>
  !!key && Object.keys(doubts()).some((other) => isOf(key, other) || isOf(other, key))

/** How `thing` stood when the payment in doubt was made, for what is named by that. */
export const doubtfulState = (thing: string) =>
  Object.keys(doubts())
    .find((key) => key.startsWith(`${thing}:`))
    ?.slice(thing.length + 1)

/** Whether a payment of this order, or of a part of it, is in doubt. */
export const isOrderDoubtful = (order_id: Numeric) =>
  Object.keys(doubts()).some((key) => isOf(`order:${order_id}`, key))

function change(key: string, edit: (times: number[]) => number[]) {
  const all = doubts()
  storage.set('paymentDoubts', { ...all, [key]: edit(all[key] ?? []) })
}

/** Call it before money can move. Returns the way to take back this one doubt, for a payment that surely took nothing. */
export function beginDoubt(key: string | undefined): () => void {
  if (!key) return () => {}
  const time = serverNow()
  change(key, (times) => [...times, time])
  return () => change(key, (times) => times.filter((_time, at) => at !== times.indexOf(time)))
}

/** The server has called the bill paid or closed; an order's own name stands for its parts too. */
export function endDoubts(thing: string | undefined) {
  if (!thing) return
  const left = Object.entries(doubts()).filter(([key]) => !isOf(thing, key))
  storage.set('paymentDoubts', Object.fromEntries(left))
}

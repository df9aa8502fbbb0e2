import type { Numeric } from '@/api'
import type { CartRow } from '@/api/cart'
import { quietly, tellLostConnection } from '@/common/guard'
import { post } from '@/common/req/request'

export type QuantitySaver = ReturnType<typeof createQuantitySaver>

/** Posts quantities one after the other: a post that was overtaken would put an old quantity into the order. */
export function createQuantitySaver() {
  const waiting = new Map<number, Numeric>()
  const answered = new Map<number, Numeric>()
  let queue: Promise<unknown> = Promise.resolve()

  async function send(cart_id: number) {
    const num = waiting.get(cart_id)
    if (num === undefined) return
    waiting.delete(cart_id)
    const ask = () => post('app/cart/up_cart', { goods: [{ num, cart_id }] }).catch(tellLostConnection)
    const answer = await quietly(ask)
    if (answer) answered.set(cart_id, num)
    return !!answer && answer.code !== 200
  }

  return {
    /** Of several changes that wait for one line, only the last is sent. Resolves with whether it was refused. */
    save(id: Numeric, num: Numeric) {
      answered.delete(Number(id))
      waiting.set(Number(id), num)
      const refused = queue.then(() => send(Number(id)))
      queue = refused
      return refused
    },
    /** Whether the server has taken or refused the quantity that the line shows: its own counts then. */
    answered: ({ id, num }: Pick<CartRow, 'id' | 'num'>) =>
      answered.has(Number(id)) && answered.get(Number(id)) === num,
    /** Settles when everything saved so far has been answered. */
    idle: () => queue,
  }
}

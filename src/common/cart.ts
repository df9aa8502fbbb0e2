import type { Answer, Fields, Numeric } from '@/api'
import { storage } from '@/platform/storage'
import { store } from '@/store'
import { quietly, unanswered } from './guard'
import { post, postDirect } from './req/request'
import { sessionToken } from './session'
import { listOf } from './values'

/** Nothing when the server does not tell. */
function piecesIn({ code, data }: Answer<'app/cart/index'>): number | undefined {
  const rows = code === 200 ? data?.data : undefined
  return rows && listOf(rows).reduce((sum, { num }) => sum + (Number(num) || 0), 0)
}

/** The server knows a buyer's lines itself, and a visitor's by their ids alone. */
const theirLines = (known: Numeric[]) => ({ cart_id: sessionToken() ? '' : known, page: 1 })

/** Brings the badge up to date. */
export async function countCart() {
  const answer = await quietly(() => post('app/cart/index', theirLines(store.knownLines())))
  const count = answer && piecesIn(answer)
  if (count !== undefined) store.SET_CART_NUM(count)
}

/** A direct call: an expired sign-in is for the addition to tell, in the page's own way. */
const piecesNow = async (known = store.nCart) =>
  piecesIn(await postDirect('app/cart/index', { ...theirLines(known), access_id: sessionToken() }))

async function piecesAfter(added: number) {
  const count = await piecesNow(store.knownLines()).catch(unanswered)
  return count === undefined ? undefined : count + added
}

type Addition = () => Promise<Answer<'app/product/add_cart'>>

/** An addition that no answer has settled yet, and the number of pieces after it. */
let open: { name: string; after: number } | undefined

/** The buyer has the cart before his eyes: what he adds from now on is meant. */
export const cartSeen = () => void (open = undefined)

/**
 * Adds a line once. Without an answer the cart itself tells whether it was added: at once, or before the next tap adds it.
 * So it is counted first: the badge knows nothing of other phones, nor of a cart that home has not counted.
 */
export async function addToCart({ attribute_id, num }: Fields<'app/product/add_cart'>, add: Addition) {
  const name = `${num} of ${attribute_id} for ${storage.get('user_id')}`
  const again = open?.name === name ? open : undefined
  open = undefined
  const after = again ? again.after : await piecesAfter(num)
  const added = async () => (after && (await quietly(piecesNow)) === after ? { code: 200 } : undefined)

  const answer: Awaited<ReturnType<Addition>> =
    (again && (await added())) ??
    (await add().catch(async (error: unknown) => {
      unanswered(error)
      const answer = await added()
      if (answer) return answer
      open = after ? { name, after } : undefined
      throw error
    }))
  if (answer.code === 200) store.SET_CART_NUM(after ?? store.cart_num + num)
  store.rememberCartLine(answer.data?.cart_id)
  return answer
}

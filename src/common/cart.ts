import type { Answer, Fields, Numeric } from '@/api'
import { store } from '@/store'
import { quietly, unanswered } from './guard'
import { post } from './req/request'

/** The number of pieces in the cart; nothing when the server does not tell. `lines` are those of a visitor. */
export async function askCartCount(lines: Numeric[] | '' = ''): Promise<number | undefined> {
  const answer = await quietly(() => post('app/cart/index', { cart_id: lines, page: 1 }))
  const rows = answer?.code === 200 ? answer.data?.data : undefined
  return rows?.reduce((sum, { num }) => sum + (Number(num) || 0), 0)
}

type Addition = () => Promise<Answer<'app/product/add_cart'>>

/** An addition that no answer has settled yet, and the number of pieces before it. */
let open: { name: string; before: number } | undefined

/** Adds a line once. Without an answer the cart itself tells whether it was added: at once, or before the next tap adds it. */
export async function addToCart({ attribute_id, num }: Fields<'app/product/add_cart'>, add: Addition) {
  const name = `${num} of ${attribute_id}`
  const again = open?.name === name ? open : undefined
  const { before } = (open = again ?? { name, before: store.cart_num })
  const added = async () => ((await askCartCount(store.nCart)) === before + num ? { code: 200 } : undefined)

  const answer: Awaited<ReturnType<Addition>> =
    (again && (await added())) ??
    (await add().catch(async (error: unknown) => {
      unanswered(error)
      const answer = await added()
      if (answer) return answer
      throw error
    }))
  open = undefined
  if (answer.code === 200) store.SET_CART_NUM(before + num)
  store.rememberCartLine(answer.data?.cart_id)
  return answer
}

import type { PageMemory } from '@/platform/pages/addressBar'
import { store } from '@/store'
import { countOwnPages, isReplaced, knownUser, recallOwnPages, type Owner } from './session'

/** What pages leave in the store for each other. Not `pro_id`: it is the product that any page has opened last. */
const HANDED_OVER = [
  'cart_id',
  'cart_num',
  'address_id',
  'status',
  'seckilldata',
  'bindding_num',
  'bind_status',
  'bind_promise',
  'head_id',
] as const

interface Kept extends Partial<Pick<typeof store, (typeof HANDED_OVER)[number]>> {
  owner?: Owner
  ownPages?: number
}

export const pageMemory: PageMemory = {
  keep: (): Kept => ({
    ...Object.fromEntries(HANDED_OVER.map((name) => [name, store[name]])),
    owner: knownUser(),
    ownPages: countOwnPages(),
  }),
  giveBack({ owner, ownPages = 0, ...handedOver }: Kept) {
    if (isReplaced(owner)) return ownPages
    store.$patch(handedOver)
    recallOwnPages(ownPages)
    return 0
  },
}

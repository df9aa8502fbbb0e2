import type { Answer, ApiEnvelope, Fields, Numeric, Operation, Operations, Sparse } from '@/api'
import type { MerchantStore } from '@/api/myStore'
import { liesBelow } from '@/common/backRouting'
import { actOnShared, withoutSecondTap } from '@/common/irrevocably'
import type { Loader } from '@/common/loader'
import { nameFields } from '@/common/req/operation'
import { client, post } from '@/common/req/request'
import { listOf } from '@/common/values'
import { language } from '@/language'
import { currentPage, navigateBack, redirectTo } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { store } from '@/store'

export const DASHBOARD = '/pagesA/myStore/myStore'

type Own = Sparse<MerchantStore> | null | undefined

/** Empty until the dashboard, or a page in its place, has loaded the store. */
export const ownStoreId = () => storage.get('shop_id') || store.shop_id

/** `up1`: the store may pick platform goods. `up2`: it may upload its own. */
export function stockingRights(own: Own) {
  const setup = own?.mch_data?.commodity_setup
  const ways = listOf(setup).map(Number)
  return { up1: ways.includes(2), up2: ways.includes(1) }
}

export const askOwnStore = () => post('app/mch/ownIndex', {}, 'm')

/** Leaves what every other merchant page reads. `beginSession` takes it away again. */
export function keepOwnStore(own: Own) {
  const id = own?.mch_data?.shop_id
  const { up1, up2 } = stockingRights(own)
  storage.set('_up1', up1)
  storage.set('_up2', up2)
  storage.set('mch_id', id)
  storage.set('shop_id', id)
  store.shop_id = id ?? ''
}

const toDashboard = () => (liesBelow(DASHBOARD) ? navigateBack() : redirectTo(DASHBOARD))

/**
 * Asks with the own store's id. A page that was not reached through the dashboard loads the store first;
 * without an open one it gives way to the dashboard, and its question is answered by a refusal.
 * A refused load says nothing about the store, so the page stays, with what was typed.
 */
export async function withOwnStore<A extends ApiEnvelope>(ask: (id: Numeric) => Promise<A>): Promise<A> {
  if (ownStoreId()) return ask(ownStoreId())

  const page = currentPage()
  const { data, ...refusal } = await askOwnStore()
  if (refusal.code !== 200) return refusal as A
  keepOwnStore(data)
  if (Number(data?.status) === 2 && ownStoreId()) return ask(ownStoreId())
  if (page?.isTop) await toDashboard()
  return { code: 403, message: language.myStore.noStore } as A
}

/** The deposit names the store by a key of its own. */
export const withDepositStore = <A extends ApiEnvelope>(ask: (id: Numeric) => Promise<A>) =>
  withOwnStore((id) => ask(storage.get('mch_id') || id))

export type MerchantOperation = {
  [K in Operation]: K extends `app/mch/${string}` ? (Operations[K] extends { nameIn: 'm' } ? K : never) : never
}[Operation]

type Without<T, Key extends string> = T extends unknown ? Omit<T, Key> : never

export type MerchantFields<K extends MerchantOperation> = Without<Fields<K>, 'shop_id'>

type Arguments<F> = object extends F ? [fields?: F, options?: Options] : [fields: F, options?: Options]

interface Options {
  /** The store that a page's query names, if it does. */
  shop_id?: Numeric
}

/** Buyers ask for it too: its 404 says nothing about a merchant's sign-in. */
const OPEN_TO_BUYERS = 'app/mch/see_my_store'

/** `post` for the back office: the name travels in `m`, and `shop_id` is the own store's. */
export function postMerchant<K extends MerchantOperation>(
  operation: K,
  ...[fields, { shop_id } = {}]: Arguments<MerchantFields<K>>
): Promise<Answer<K>> {
  const signInBy = operation === OPEN_TO_BUYERS ? undefined : 'loginPage'
  const ask = (id: Numeric) =>
    client.post({ data: { ...nameFields(operation, 'm'), shop_id: id, ...fields }, signInBy })
  return (shop_id ? ask(shop_id) : withOwnStore(ask)) as Promise<Answer<K>>
}

/**
 * Loads a record again that somebody else may have taken away: then it must not stay on screen with live buttons. A lost
 * answer says nothing about it.
 */
export async function renewRecord(loader: Loader, load: () => Promise<ApiEnvelope | undefined>) {
  const answer = await load()
  if (answer && answer.code !== 200 && !answer.signedOut) loader.loaded = false
  return answer
}

/** Several people run a store at the same time. */
export const actForStore = actOnShared

/** `actForStore` for what may go out twice, such as a new state or a deletion. */
export const setForStore = <T extends ApiEnvelope>(...act: Parameters<typeof actOnShared<T>>) =>
  withoutSecondTap(() => actOnShared(...act))

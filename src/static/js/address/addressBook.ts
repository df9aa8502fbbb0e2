// What the address pages leave for the pages that confirm an order.
import type { ApiEnvelope, Numeric } from '@/api'
import type { ShippingAddress } from '@/api/addresses'
import type { Loader } from '@/common/loader'
import { post } from '@/common/req/request'
import { storage } from '@/platform/storage'
import { store } from '@/store'

declare module '@/platform/storage' {
  interface StorageKeys {
    /** What the auction's picker leaves. */
    chooseAddress: Numeric
    /** The default address across launches, or the one that was edited last. */
    tvn_address_id_def: Numeric
    /** The editor has added a new default. */
    address_default: 1
  }
}

export interface AddressList {
  loader: Loader
  adds: ShippingAddress[]
  /** The row that is ticked. */
  addre_id: Numeric
}

export const isDefault = ({ is_default }: Pick<ShippingAddress, 'is_default'>) => Number(is_default) === 1

export const isAddress = (address: ShippingAddress, id: Numeric | undefined) => String(address.id) === String(id)

/** `addr_id` is the id that requests name. */
export const requestId = ({ id, addr_id = id }: ShippingAddress) => addr_id

/** The address pages go on after a refusal. Were it a failed load for a moment, its toast would be held back. */
export const despiteRefusal = <T>(answer: ApiEnvelope<T>) => ({ ...answer, code: 200, refused: answer.code !== 200 })

/** Loads the rows, and ticks a default that was just added. A refusal counts as no addresses. */
export async function loadAddresses(page: AddressList) {
  await page.loader.run(
    () => post('app/address/index').then(despiteRefusal),
    (data, { refused }) => {
      page.adds = refused ? [] : (data?.adds?.filter(Boolean) ?? [])
      if (refused) return
      const standard = page.adds.find(isDefault)
      if (storage.get('address_default')) page.addre_id = standard?.id ?? page.addre_id
      storage.remove('address_default')
      if (standard && !store.address_id_def) keepDefault(standard.id)
    },
  )
}

function keepDefault(id: Numeric) {
  store.address_id_def = id
  storage.set('tvn_address_id_def', id)
}

/** Hands an address to the checkout below, which takes it over at its next show. Only the id: the server may know better. */
export const chooseAddress = ({ id }: ShippingAddress) => store.SET_ADDRESS_ID(id)

/** What a reload must know to ask for `id` again. The default one, as the server has answered, it takes by itself. */
export const chosenAddress = (id: Numeric, answered: ShippingAddress | undefined) =>
  !id || (answered && isAddress(answered, id) && isDefault(answered)) ? {} : { address_id: id }

/** Whether the server has put another address, or pickup store, in the place of one that is gone. */
export const isAnother = (before: Numeric = '', now: Numeric = '') =>
  !!before && !!now && String(before) !== String(now)

/** A new address becomes that of the order. `isFirst`: the opener knew of no other. */
export function addressAdded(id: Numeric, { isFirst, asDefault }: { isFirst: boolean; asDefault: boolean }) {
  store.SET_ADDRESS_ID(id)
  if (isFirst) store.address_id_def = id
  else if (asDefault) {
    keepDefault(id)
    storage.set('address_default', 1)
  }
}

export function addressChanged(id: Numeric, asDefault: boolean) {
  if (asDefault) store.address_id_def = id
  storage.set('tvn_address_id_def', id)
}

export function addressDeleted(address: ShippingAddress, wasOnly: boolean) {
  if (wasOnly) store.address_id_def = ''
  else if (isDefault(address)) keepDefault('')
}

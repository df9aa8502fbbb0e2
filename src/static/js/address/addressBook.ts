// What the address pages leave for the pages that confirm an order.
import type { ApiEnvelope, Numeric } from '@/api'
import type { ShippingAddress } from '@/api/addresses'
import type { Loader } from '@/common/loader'
import { post } from '@/common/req/request'
import { storage } from '@/platform/storage'
import { store } from '@/store'

declare module '@/platform/storage' {
  interface StorageKeys {
    /** The address book leaves the record, the auction's picker only the id. */
    chooseAddress: ShippingAddress | Numeric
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
      if (!standard || store.address_id_def) return
      keepDefault(standard.id)
      store.SET_ADDRESS_ID(standard.id)
    },
  )
}

function keepDefault(id: Numeric) {
  store.address_id_def = id
  storage.set('tvn_address_id_def', id)
}

export function chooseAddress(address: ShippingAddress) {
  store.SET_ADDRESS_ID(address.id)
  storage.set('chooseAddress', address)
}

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
  // A checkout would show the old text, and send the goods to the new one.
  const chosen = storage.get('chooseAddress')
  if (typeof chosen === 'object' && isAddress(chosen, id)) storage.remove('chooseAddress')
}

export function addressDeleted(address: ShippingAddress, wasOnly: boolean) {
  if (wasOnly) store.address_id_def = ''
  else if (isDefault(address)) keepDefault('')
}

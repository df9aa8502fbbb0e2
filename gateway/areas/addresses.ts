/*
 * Serves the address book of the signed-in user. Handlers find a record among the caller's own
 * addresses, so an id outside that list is refused like an unknown one. The new and edit requests
 * share one form check, and changes of default go through makeDefault, which keeps a single
 * default per user.
 */
import type { UserAddress } from '../records'
import { byId, mobileFrom, nextId, ok, refuse, signedIn, type Area, type Context, type Wire } from '../handlers'
import { addressesOf, shippingAddress } from '../rules/delivery'

const ownAddresses = (context: Context) => addressesOf(context.shop, signedIn(context))

const ownAddress = (context: Context, id: string | undefined) => byId(ownAddresses(context), id) ?? refuse('地址不存在')

function makeDefault(context: Context, address: UserAddress) {
  // The comparison is by identity, so the address must be the very record held in the shop; given
  // a copy, the loop would clear the flag everywhere and leave no default.
  for (const each of ownAddresses(context)) each.isDefault = each === address
}

function readForm({ user_name: name, mobile: tel = '', place = '', address: street }: Wire<'app/address/SaveAddress'>) {
  // "A-B-C" gives the three parts, and a fourth would be dropped. With "A-B" the district is
  // undefined, which the check below refuses.
  const [province, city, district] = place.split('-')
  if (!name || !province || !city || !district || !street) refuse('请填写完整信息')
  return { name, tel: mobileFrom(tel), province, city, district, street }
}

export const addresses = {
  'app/address/index': (_fields, context) => {
    // True counts as 1, so the default comes first; the sort is stable and leaves the others in
    // their order.
    const own = ownAddresses(context).sort((a, b) => Number(b.isDefault) - Number(a.isDefault))
    return ok({ adds: own.map(shippingAddress) })
  },

  'app/address/set_default': ({ addr_id }, context) => {
    makeDefault(context, ownAddress(context, addr_id))
    return ok()
  },

  'app/address/del_adds': ({ addr_id }, context) => {
    const { shop } = context
    const address = ownAddress(context, addr_id)
    shop.addresses = shop.addresses.filter((each) => each !== address)
    // Read after the removal, so the first address found is one that stays. The deleted record
    // still tells whether it was the default.
    const [next] = ownAddresses(context)
    if (address.isDefault && next) makeDefault(context, next)
    return ok()
  },

  'app/address/up_addsindex': ({ addr_id }, context) => {
    const address = ownAddress(context, addr_id)
    const { province, city, district, street } = address
    // The street must come after the spread, because it replaces the address that shippingAddress
    // supplies.
    return ok({ address: { ...shippingAddress(address), address: street }, province, city_id: city, county: district })
  },

  'app/address/SaveAddress': (fields, context) => {
    const { shop } = context
    // Counted before the push; afterwards the new address would be in the list and no address
    // would seem the first.
    const isFirst = !ownAddresses(context).length
    const address = { ...readForm(fields), id: nextId(shop.addresses), userId: signedIn(context).id, isDefault: false }
    shop.addresses.push(address)
    if (isFirst || fields.is_default === '1') makeDefault(context, address)
    return ok({ address_id: address.id, is_default: address.isDefault ? 1 : 0 })
  },

  'app/address/up_adds': (fields, context) => {
    // Both arguments are evaluated before anything is assigned, so an incomplete form leaves the
    // record as it was. The form carries no id, owner or default flag, and those stay.
    const address = Object.assign(ownAddress(context, fields.addr_id), readForm(fields))
    if (fields.is_default === '1') makeDefault(context, address)
    return ok()
  },
} satisfies Area

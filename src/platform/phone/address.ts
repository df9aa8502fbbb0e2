/*
 * Decides which addresses may be handed to the system: web addresses and, in any letter case,
 * `itms-apps:` links.
 */
import { isWebAddress } from '../url'
import { PhoneError } from './types'

export const isOpenable = (address: unknown): address is string =>
  isWebAddress(address) || (typeof address === 'string' && /^itms-apps:\/\//i.test(address))

export function openable(address: string): string {
  if (!isOpenable(address)) throw new PhoneError('denied', 'not a web address')
  return address
}

import { browserPhone } from './browser'
import type { Phone } from './types'

export { isOpenable } from './address'
export * from './types'

export const phone: Phone = { ...browserPhone }

export function usePhone(implementation: Phone) {
  Object.assign(phone, implementation)
}

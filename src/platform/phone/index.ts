/*
 * Holds the one `phone` object that callers share; `usePhone` replaces its services in place, so
 * references taken earlier stay valid.
 */
import { asErrand } from '../pages/background'
import { browserPhone } from './browser'
import type { Phone } from './types'

export { isOpenable } from './address'
export * from './types'

export const phone: Phone = { ...browserPhone }

const NEVER_LEAVE_THE_APP = ['copy', 'downloadImage', 'hasWechat']

export function usePhone(services: Phone) {
  const implementation = { ...services }
  for (const [name, service] of Object.entries(services)) {
    if (NEVER_LEAVE_THE_APP.includes(name)) continue
    // The service is called without its object, so it must not rely on `this`.
    Object.assign(implementation, { [name]: (...args: unknown[]) => asErrand(() => service(...args)) })
  }
  Object.assign(phone, implementation)
}

usePhone(browserPhone)

import { quietly } from '@/common/guard'
import { post } from '@/common/req/request'
import { boundPhone, keepPhone } from '@/common/session'

/** The phone of the account as the server knows it; nothing where it does not say. */
async function askPhone() {
  const { code, data } = await post('app/user/index')
  return code === 200 ? String(data?.data?.user?.mobile ?? '') : undefined
}

/** Whether a phone whose binding got no answer is the account's by now. */
export async function hasPhone(phone: string) {
  const bound = await askPhone()
  return bound === undefined ? undefined : bound === phone
}

/** For a page that needs the account's phone: gives the known one at once, then one that another device has set since. */
export async function renewPhone(take: (phone: string) => void = () => {}) {
  const known = boundPhone()
  take(known)
  const phone = await quietly(askPhone)
  if (!phone || boundPhone() !== known) return
  keepPhone(phone)
  take(phone)
}

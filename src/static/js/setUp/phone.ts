import { post } from '@/common/req/request'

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

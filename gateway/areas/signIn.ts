import { ok, type Area } from '../handlers'
import { RECOVERY, sendCode } from '../sms'

export const signIn = {
  'app/user/secret_key': ({ phone = '', message_type1 }, context) => {
    sendCode(context, phone, Number(message_type1 ?? RECOVERY))
    return ok(undefined, '发送成功')
  },
} satisfies Area

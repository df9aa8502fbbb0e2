import { guard } from '@/common/guard'
import { keepReferrer } from '@/common/session'
import { telephone } from '@/common/validators'
import { language } from '@/language'
import { toast } from '@/platform/feedback'
import { _timeCommon, requestSmsCode, type CountdownPage } from '@/common/smsCode'

interface CodePage extends CountdownPage {
  fastTap: boolean
  phone: string
  old_phone?: string
  /** The server has answered a request for a code, with whatever code. */
  codeAnswered(): void
}

/** Asks for a code to sign in (1) or to register (2). The countdown runs whatever the answer. */
export function tvn_phone_code(purpose: 1 | 2, page: CodePage) {
  const texts = language.toasts.login
  return guard(page, async () => {
    if (!page.phone) return toast(texts.tel, 1000)
    // Checked here as well: on iOS a tap on a button does not take the focus from the field.
    if (page.count !== '' || telephone(page.phone) !== 1) return

    page.old_phone = page.phone
    _timeCommon(page)
    const { code } = await requestSmsCode(page, page.phone, purpose)
    const told: Record<string, string> = { 200: texts.fsOk, 220: texts.fsFail, 219: texts.no_config }
    toast(told[String(code)])
    page.codeAnswered()
  })
}

const MASKS = { 1: 'LoginPWStatus', 2: 'regPWStatus1', 3: 'regPWStatus2' } as const

export function tvn_pwStatus<S extends 1 | 2 | 3>(selector: S, page: Record<(typeof MASKS)[S], boolean>) {
  page[MASKS[selector]] = !page[MASKS[selector]]
}

export function hasAgreed({ agree }: { agree: boolean }) {
  if (!agree) toast('请阅读并同意《用户服务协议》和《隐私政策》！')
  return agree
}

/**
 * A stored referrer wins over the query's. The page must read it on creation, before the global mixin stores the
 * query's; it is written back so that the next page finds the same one.
 */
export function settleReferrer(page: { fatherId: string }, fromQuery = '') {
  page.fatherId ||= fromQuery
  if (page.fatherId) keepReferrer(page.fatherId)
}

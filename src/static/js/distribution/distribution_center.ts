import type { Numeric } from '@/api'
import { guard } from '@/common/guard'
import { post, postDirect } from '@/common/req/request'
import { telephone } from '@/common/validators'
import { language } from '@/language'
import { showModal, toast, withLoading } from '@/platform/feedback'
import type { Page } from '@/platform/pages'
import { phone, PhoneError } from '@/platform/phone'
import { requestSmsCode, type CountdownPage } from '@/common/smsCode'

const texts = language.toasts.distribution_center

/** What the withdrawal form and the poster page offer to these functions, each its own half. */
export interface DistributionHelperHost extends CountdownPage {
  put_mon: string
  min_amount?: Numeric
  max_amount?: Numeric
  /** Why the amount was put back to "0.00". */
  problem: string
  phone: string
  fastTap: boolean
  /** The phone check: 0 not made, 1 valid, 2 empty, 3 invalid. */
  one_code: number

  fatherId: string
  ewmImg: string
  /** The poster's copy on the phone. */
  tempFilePath: string
  $page: Page
}

type Host<Members extends keyof DistributionHelperHost> = Pick<DistributionHelperHost, Members>

/** No amount is below or above a limit that is missing. */
const limit = (amount: Numeric | undefined) => parseFloat(String(amount))

/** Puts an amount out of bounds back to "0.00", and tells why. */
export function tvn_money(page: Host<'put_mon' | 'min_amount' | 'max_amount' | 'problem'>) {
  const amount = Number(page.put_mon)
  const least = limit(page.min_amount)
  page.problem = ''
  if (amount < least) page.problem = `${texts.tvn_money[0]} ${least} ${texts.tvn_money[1]}`
  else if (amount > limit(page.max_amount)) page.problem = texts.tvn_money[2]
  if (page.problem) page.put_mon = '0.00'
  toast(page.problem, 1000)
}

export function tvn_getcode(page: Host<'phone' | 'one_code' | 'fastTap' | 'count' | '$page'>) {
  return guard(page, async () => {
    page.one_code = telephone(page.phone)
    if (!page.phone) return toast(texts.tvn_getcode, 1000)
    const { code, message } = await requestSmsCode(page, page.phone, 6, postDirect)
    if (code !== 200) toast(message, 1000)
  })
}

/** Asks for the poster, as a loader's call. */
export async function tvn_getimg({ fatherId }: Host<'fatherId'>) {
  const path = `pagesA/distribution/fxProduct?fatherId=${fatherId}`
  const fields = { m: 'product_share', scene: 'productId', path, type: 4, proType: 'distribution' } as const
  const answer = await post('app/getcode/index', fields)
  if (answer.signedOut) toast(language.tolvaneCommon.noLogin)
  return answer
}

function tellFailure(error: unknown) {
  if (!(error instanceof PhoneError)) throw error
  if (error.reason !== 'cancelled') toast(error.message, 3000)
}

/** The system does not say what was granted in its settings, so saving is simply tried afterwards. */
async function saveOnceAllowed({ tempFilePath, $page }: Host<'tempFilePath' | '$page'>) {
  const { confirm } = await showModal({ title: '请授予先图片保存到相册权限' }, $page)
  if (!confirm) return
  await phone.openAppSettings()
  const [saved, notSaved] = texts.tvn_saveimg
  toast(
    await phone.saveImage(tempFilePath).then(
      () => saved,
      () => notSaved,
    ),
    3000,
  )
}

export function shibieImg(page: Host<'ewmImg' | 'tempFilePath' | 'fastTap' | '$page'>) {
  return guard(page, async () => {
    try {
      page.tempFilePath ||= await withLoading('下载图片中...', () => phone.downloadImage(page.ewmImg))
      if (page.$page.isTop) await phone.shareImage(page.tempFilePath)
    } catch (error) {
      if (error instanceof PhoneError && error.reason === 'denied') await saveOnceAllowed(page).catch(tellFailure)
      else tellFailure(error)
    }
  })
}

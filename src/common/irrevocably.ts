import type { ApiEnvelope } from '@/api'
import { toast } from '@/platform/feedback'
import { TransportError } from '@/platform/http'
import { UserChanged } from '@/platform/interrupted'
import { whileBackWaits, type Page } from '@/platform/pages'
import { quietly, unanswered } from './guard'
import { withLoaders, type Loader } from './loader'

export const UNCONFIRMED = '网络异常，请稍后查看结果'
export const UNCONFIRMED_ORDER = '订单可能已生成，请先查看订单列表'

/** Where no second record will be added. */
export const EARLIER_FILED = '上次提交已成功，本次修改未提交'

/** Loads what the page shows. Resolves with the answer, as a loader does, or with whether it arrived, as a list does. */
export type Reload = () => Promise<ApiEnvelope | boolean | undefined>

/** A body that neither accepts nor refuses, such as a proxy's page, says as little as no answer, and rejects like none. */
export function enveloped<T extends ApiEnvelope>(answer: T): T {
  // An order's creation may answer with `status` in the place of a code.
  const spoken = answer.code != null || answer.message || answer.msg || 'status' in Object(answer)
  if (!spoken) throw new TransportError('request:fail no envelope')
  return answer
}

/**
 * For the `catch` of a post that may have been carried out: it got no answer, or one to an earlier sign-in of its user.
 * Another user finds the page closed. Every other error passes.
 */
export function unsettled(page: Page, error: unknown): undefined {
  if (!(error instanceof UserChanged) || page.closed) unanswered(error)
}

/** The pages that may show less than the server holds, with the loaders of what they show. */
const outOfDate = new WeakMap<Page, Loader[]>()

const isRenewed = (loaders: Loader[]) =>
  loaders.length > 0 && loaders.every(({ loaded, loading, failure }) => loaded && !loading && !failure)

/**
 * For a post that moves money or stock, inside a guard. One that gets no answer may have been carried out: the user is
 * told so, it resolves with nothing, and the page posts no more until what `reload` loads has arrived, whoever asks for
 * it. A call that was not made for that reason resolves with null: what was typed for it is still to be sent.
 */
export async function irrevocably<T extends ApiEnvelope>(
  page: Page,
  call: () => Promise<T>,
  reload: Reload,
  unconfirmed = UNCONFIRMED,
): Promise<T | undefined | null> {
  const doubted = outOfDate.get(page)
  const sent = !doubted || isRenewed(doubted)
  if (sent) {
    outOfDate.delete(page)
    try {
      return enveloped(await whileBackWaits(call))
    } catch (error) {
      unsettled(page, error)
    }
  }
  toast(unconfirmed)
  const { loading, loaders } = withLoaders(() => quietly(reload))
  outOfDate.set(page, loaders)
  const loaded = await loading
  if (typeof loaded === 'object' ? loaded.code === 200 : loaded) outOfDate.delete(page)
  // A reload that failed may have said "try again" over it.
  else toast(unconfirmed)
  return sent ? undefined : null
}

/**
 * For what may go out as soon as the page has loaded, without a second look of the user's: a call that was held back has
 * loaded it, and is made again.
 */
export async function withoutSecondTap<T>(act: () => Promise<T | undefined | null>) {
  const answer = await act()
  return answer === null ? act() : answer
}

/**
 * `irrevocably` for what can be changed elsewhere meanwhile. A refusal may mean that somebody was faster, so it loads the
 * page again too, which keeps what was typed.
 */
export async function actOnShared<T extends ApiEnvelope>(page: Page, call: () => Promise<T>, reload: Reload) {
  const answer = await irrevocably(page, call, reload)
  if (answer && answer.code !== 200 && !answer.signedOut) await quietly(reload)
  return answer
}

/**
 * For a post that files something, which a lost answer must not file twice. `isFiled` asks the server then, and resolves
 * with nothing where that does not say. What it finds counts as accepted, though without a message.
 */
export async function fileOnce<A extends ApiEnvelope>(
  page: Page,
  call: () => Promise<A>,
  isFiled: () => Promise<boolean | undefined>,
  unconfirmed?: string,
): Promise<A | undefined | null> {
  let filed: boolean | undefined
  const reload = async () => {
    filed = await isFiled()
    return filed !== undefined
  }
  const file = () => irrevocably(page, call, reload, unconfirmed)
  let answer = await file()
  // An earlier try was in doubt, and this one held back. It has turned out that nothing is filed.
  if (answer === null && filed === false) answer = await file()
  return filed ? ({ code: 200 } as A) : answer
}

/** `fileOnce` for a deletion. What has gone on another phone counts as deleted, too. */
export async function deleteOnce<A extends ApiEnvelope>(
  page: Page,
  call: () => Promise<A>,
  isGone: () => Promise<boolean | undefined>,
) {
  const answer = await fileOnce(page, call, isGone)
  const refused = answer && answer.code !== 200 && !answer.signedOut
  return refused && (await quietly(isGone)) ? ({ code: 200 } as A) : answer
}

/** What the page's last try has sent, as text, while nobody knows what became of it. */
const inDoubt = new WeakMap<Page, string>()

interface FilingOptions {
  unconfirmed?: string
  /** Where the server takes no second record: leads from the form to the one that is there. */
  showFiled?: () => unknown
}

/**
 * `fileOnce` for a new record whose form stays open. It may have been changed after a try that is in doubt: the server is
 * then asked about what was sent, and the user decides whether the changed one is to be filed as well.
 */
export async function fileRecord<T extends object, A extends ApiEnvelope>(
  page: Page,
  record: T,
  file: (record: T) => Promise<A>,
  isFiled: (record: T) => Promise<boolean | undefined>,
  { unconfirmed = UNCONFIRMED, showFiled }: FilingOptions = {},
): Promise<A | undefined | null> {
  const typed = JSON.stringify(record)
  // The user may type on while this is out.
  const copy = JSON.parse(typed) as T
  const sent = inDoubt.get(page)
  if (sent && sent !== typed) {
    const filed = await isFiled(JSON.parse(sent) as T)
    if (filed === undefined) {
      toast(unconfirmed)
      return null
    }
    // Else the next call would be held back, and what is there could be taken for the changed record.
    outOfDate.delete(page)
    inDoubt.delete(page)
    if (filed) {
      toast(showFiled ? EARLIER_FILED : '修改前的内容已提交成功，再次提交会新增一条', 3000)
      await showFiled?.()
      return null
    }
  }
  inDoubt.set(page, typed)
  const answer = await fileOnce(
    page,
    () => file(copy),
    () => isFiled(copy),
    unconfirmed,
  )
  if (answer) inDoubt.delete(page)
  return answer
}

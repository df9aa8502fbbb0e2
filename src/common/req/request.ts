import type { Answer, ApiEnvelope, Fields, Numeric, Operation, Operations } from '@/api'
import type { SignInBy } from '@/api/visitors'
import { language } from '@/language'
import { hideLoading, NO_CONNECTION, toast } from '@/platform/feedback'
import { send, upload, type SendOptions, type TransportError } from '@/platform/http'
import { Interrupted, SignInRequired, UserChanged } from '@/platform/interrupted'
import { log } from '@/platform/log'
import { callingPage, type Page } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { store } from '@/store'
import { apiUrl, TVN_API_URL } from '../addresses'
import { BIND_PHONE, gateOf, LOGIN_AND_RETURN } from '../gate'
import { globalData, lookup, storeFound } from '../globalData'
import { isAwaited, quietly } from '../guard'
import { expireSession, followUser, sessionToken } from '../session'
import { asEnvelope, nameFields, operationOf, type NameIn } from './operation'
import { visitorsHost } from './visitors'

const UPLOAD_TIMEOUT = 100_000
export const UPLOAD_FAILED = '上传失败，请重试'

/** For the `catch` of an upload: what to tell the user. */
export function uploadProblem(failure: unknown): string {
  if (failure instanceof Interrupted) throw failure
  return (failure as { message?: string } | null)?.message || UPLOAD_FAILED
}

export type ApiRequest = Record<string, unknown>

export interface RequestOptions extends SendOptions {
  data: ApiRequest
  /** On 203 the call is sent once more, without the token. */
  orAsVisitor?: boolean
  /** How the server says that there are no (more) records: by this code, or in a bare text. It is a success without data. */
  nothingLeft?: number | 'text'
  /** What meets a visitor, where the operation's name does not tell. */
  signInBy?: SignInBy
}

/** On the page that has asked: one that came meanwhile finds out by its own calls. */
function askForSignIn(page: Page | undefined) {
  if (page?.isTop !== false) hideLoading()
  expireSession()
  const host = page?.vm
  // Binding a phone belongs to the sign-in that has expired.
  const forwardUrl = page?.route === BIND_PHONE ? '' : LOGIN_AND_RETURN
  if (host) void quietly(async () => gateOf(host)?.handleAfterAuth(host, forwardUrl))
}

/** A text that begins with "<" is a proxy's page, and no answer as everywhere else. */
const saysNothingLeft = (answer: ApiEnvelope | string, sign: number | 'text') =>
  typeof answer === 'string' ? sign === 'text' && !/^\s*</.test(answer) : answer.code === sign

/** An order's creation may say yes by `status` alone, and the rows of a refusal are shown by the page. */
const speaksForItself = ({ data, signedOut, status }: ApiEnvelope & { status?: Numeric }) =>
  signedOut || Number(status) === 1 || (Array.isArray(data) && data.length > 0)

/** For the answer to an upload, which no visitor makes. */
function needSignIn(page: Page | undefined, { code }: ApiEnvelope) {
  if (code !== 203) return
  askForSignIn(page)
  throw new SignInRequired()
}

export class RequestBase {
  /** Resolves for every code but 203, on which it rejects with `SignInRequired`; without an answer, with a `TransportError`. */
  async request<T>(options: RequestOptions): Promise<ApiEnvelope<T>> {
    if (lookup.again || !storage.get('PLXR_API_URL')) await storeFound()
    return this.http<T>(options)
  }

  protected async http<T>(request: RequestOptions, page = callingPage()): Promise<ApiEnvelope<T>> {
    const { data, orAsVisitor, nothingLeft, signInBy, ...options } = request
    const isSameUser = followUser()
    const awaited = isAwaited()
    const meetVisitor = visitorsHost(page, operationOf(data), signInBy)
    const fields = { access_id: sessionToken(), language: storage.get('language'), ...data }
    const answer = asEnvelope<T>(await send(apiUrl(), fields, options))
    if (answer.code !== 203 && !isSameUser()) {
      if (orAsVisitor) return this.http(request, page)
      throw new UserChanged()
    }
    if (answer.code === 200) return answer
    if (nothingLeft && saysNothingLeft(answer, nothingLeft)) return { code: 200 }

    log(operationOf(data), answer.code)
    if (answer.code !== 203) {
      const refusal = meetVisitor(answer)
      toast(
        refusal.message || refusal.msg || (awaited && !speaksForItself(refusal) ? language.toasts.request.error : ''),
      )
      return refusal
    }
    // An answer about an earlier token says nothing of the sign-in that came since.
    const isCurrent = (fields.access_id ?? '') === sessionToken()
    if (isCurrent && (fields.access_id || !orAsVisitor)) askForSignIn(page)
    if (orAsVisitor && fields.access_id) return this.http({ ...options, data: { ...data, access_id: '' } }, page)
    throw new SignInRequired()
  }

  /** Resolves on code 200 only. Rejects with what `uploadProblem` puts into words, and shows nothing itself. */
  async uploadimg(filePath: string, extra: ApiRequest = {}): Promise<ApiEnvelope<string>> {
    const page = callingPage()
    const isSameUser = followUser()
    const token = store.access_id || storage.get('access_id')
    const fields = {
      ...nameFields('app/mch/uploadImgs', 'm'),
      shop_id: storage.get('shop_id'),
      ...extra,
      ...(token && { access_id: token }),
    }
    const url = () => store.PLXR_API_URL || storage.get('PLXR_API_URL') || TVN_API_URL
    const body = await storeFound()
      .then(() => upload(url(), filePath, 'image', fields, UPLOAD_TIMEOUT))
      .catch((failure: TransportError) => Promise.reject({ message: NO_CONNECTION, errMsg: failure.errMsg }))
    if (!isSameUser()) throw new UserChanged()
    const answer = asEnvelope<string>(body)
    if (answer.code === 200) return answer
    needSignIn(page, answer)
    throw typeof answer === 'object' ? answer : { message: UPLOAD_FAILED }
  }
}

export class RequestClient extends RequestBase {
  post<T>(options: RequestOptions) {
    return this.request<T>({ ...options, method: 'POST' })
  }

  get<T>(options: RequestOptions) {
    return this.request<T>(options)
  }

  upLoad(filePath: string, extra: ApiRequest = {}) {
    return this.uploadimg(filePath, extra)
  }
}

export const client = new RequestClient()

type OwnFields<K extends Operation> = Fields<K> & { access_id?: string; language?: string }

/** An operation whose name travels in `m` cannot be sent without saying so; one without fields needs none. */
type Arguments<K extends Operation> = Operations[K] extends { nameIn: infer In extends NameIn }
  ? [fields: OwnFields<K>, nameIn: In]
  : object extends Fields<K>
    ? [fields?: OwnFields<K>, nameIn?: NameIn]
    : [fields: OwnFields<K>, nameIn?: NameIn]

/** What an answer has beside its envelope is known to the table alone. */
const answerOf = <K extends Operation>(call: Promise<ApiEnvelope>) => call as Promise<Answer<K>>

/** Posts through the request client: with token and language, a toast for every refusal, and the expiry handling. */
export function post<K extends Operation>(operation: K, ...[fields, nameIn]: Arguments<K>): Promise<Answer<K>> {
  return answerOf(client.post({ data: { ...nameFields(operation, nameIn), ...fields } }))
}

/** Like `post`, for reading what a visitor may see too: an expired sign-in must not leave the screen empty. */
export function postPublic<K extends Operation>(operation: K, ...[fields, nameIn]: Arguments<K>): Promise<Answer<K>> {
  return answerOf(client.post({ data: { ...nameFields(operation, nameIn), ...fields }, orAsVisitor: true }))
}

export function get<K extends Operation>(operation: K, ...[fields, nameIn]: Arguments<K>): Promise<Answer<K>> {
  return answerOf(client.get({ data: { ...nameFields(operation, nameIn), ...fields } }))
}

async function direct(operation: Operation, call: (url: string) => Promise<unknown>) {
  const meetVisitor = visitorsHost(callingPage(), operation)
  await storeFound()
  const isSameUser = followUser()
  const answer = asEnvelope(await call(globalData.PLXR_API_URL || storage.get('PLXR_API_URL')))
  if (!isSameUser()) throw new UserChanged()
  if (answer.code === 203) answer.signedOut = true
  return meetVisitor(answer)
}

/** A direct gateway call: exactly these fields, no toast, and 203 is a code like any other. */
export function postDirect<K extends Operation>(operation: K, ...[fields, nameIn]: Arguments<K>): Promise<Answer<K>> {
  return answerOf(
    direct(operation, (url) => send(url, { ...nameFields(operation, nameIn), ...fields }, { method: 'POST' })),
  )
}

export function getDirect<K extends Operation>(operation: K, ...[fields, nameIn]: Arguments<K>): Promise<Answer<K>> {
  return answerOf(direct(operation, (url) => send(url, { ...nameFields(operation, nameIn), ...fields })))
}

/** A direct call with the picture at `path` in the multipart part named `part`. On 203 it asks for the sign-in. */
export async function uploadDirect<K extends Operation>(
  operation: K,
  { path, part }: { path: string; part: string },
  ...[fields, nameIn]: Arguments<K>
): Promise<Answer<K>> {
  const form = { ...nameFields(operation, nameIn), ...fields }
  const page = callingPage()
  const answer = await direct(operation, (url) => upload(url, path, part, form, UPLOAD_TIMEOUT))
  needSignIn(page, answer)
  return answer as Answer<K>
}

export const upLoad = (filePath: string, extra?: ApiRequest) => client.upLoad(filePath, extra)

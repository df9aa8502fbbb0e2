import type { Answer, ApiEnvelope, Fields, Operation, Operations } from '@/api'
import { abandonable, NEVER } from '@/platform/abandon'
import { hideLoading, NO_CONNECTION, toast } from '@/platform/feedback'
import { send, upload, type SendOptions, type TransportError } from '@/platform/http'
import { log } from '@/platform/log'
import { currentPage } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { store } from '@/store'
import { apiUrl, TVN_API_URL } from '../addresses'
import { gateOf } from '../gate'
import { globalData, lookup } from '../globalData'
import { expireSession, sessionToken } from '../session'
import { asEnvelope, nameFields, operationOf } from './operation'

const FIRST_LOOKUP_WAIT = 1500
const UPLOAD_TIMEOUT = 100_000

export type ApiRequest = Record<string, unknown>

export interface RequestOptions extends SendOptions {
  data: ApiRequest
  /** On 203 the call is sent once more, without the token. */
  orAsVisitor?: boolean
}

export class RequestBase {
  /** Resolves for every code but 203, on which it never settles; rejects with a `TransportError` without an answer. */
  request<T>(options: RequestOptions): Promise<ApiEnvelope<T>> {
    if (storage.get('PLXR_API_URL')) return abandonable(this.http<T>(options))
    const held = new Promise((resolve) => setTimeout(resolve, FIRST_LOOKUP_WAIT))
    return abandonable(held.then(() => this.http<T>(options)))
  }

  protected async http<T>({ data, orAsVisitor, ...options }: RequestOptions): Promise<ApiEnvelope<T> | typeof NEVER> {
    const fields = { access_id: sessionToken(), language: storage.get('language'), ...data }
    const answer = asEnvelope<T>(await send(apiUrl(), fields, options))
    if (!this.response(answer)) return NEVER
    if (answer.code === 200) return answer

    log(operationOf(data), answer.code)
    if (answer.code !== 203) {
      toast(answer.message)
      return answer
    }
    hideLoading()
    expireSession()
    const page = currentPage()?.vm
    if (page) void gateOf(page)?.handleAfterAuth(page, '')
    return orAsVisitor && fields.access_id ? this.http({ ...options, data: { ...data, access_id: '' } }) : NEVER
  }

  /** Resolves on code 200 only. Rejects with a record that has a `message`, and shows nothing itself. */
  async uploadimg(filePath: string, extra: ApiRequest = {}): Promise<ApiEnvelope<string>> {
    const token = store.access_id || storage.get('access_id')
    const fields = {
      ...nameFields('app/mch/uploadImgs', 'm'),
      shop_id: storage.get('shop_id'),
      ...extra,
      ...(token && { access_id: token }),
    }
    const url = store.PLXR_API_URL || storage.get('PLXR_API_URL') || TVN_API_URL
    const body = await upload(url, filePath, 'image', fields, UPLOAD_TIMEOUT).catch((failure: TransportError) =>
      Promise.reject({ message: NO_CONNECTION, errMsg: failure.errMsg }),
    )
    const answer = asEnvelope<string>(body)
    if (answer.code === 200) return answer
    throw typeof answer === 'object' ? answer : { message: '上传失败' }
  }

  /** The answer filter; it accepts every answer. */
  protected response(_answer: unknown) {
    return true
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
type Arguments<K extends Operation> = Operations[K] extends { nameIn: 'm' }
  ? [fields: OwnFields<K>, nameIn: 'm']
  : object extends Fields<K>
    ? [fields?: OwnFields<K>, nameIn?: 'm']
    : [fields: OwnFields<K>, nameIn?: 'm']

/** Posts through the request client: with token and language, a toast for every refusal, and the expiry handling. */
export function post<K extends Operation>(operation: K, ...[fields, nameIn]: Arguments<K>): Promise<Answer<K>> {
  return client.post({ data: { ...nameFields(operation, nameIn), ...fields } })
}

/** Like `post`, for reading what a visitor may see too: an expired sign-in must not leave the screen empty. */
export function postPublic<K extends Operation>(operation: K, ...[fields, nameIn]: Arguments<K>): Promise<Answer<K>> {
  return client.post({ data: { ...nameFields(operation, nameIn), ...fields }, orAsVisitor: true })
}

export function get<K extends Operation>(operation: K, ...[fields, nameIn]: Arguments<K>): Promise<Answer<K>> {
  return client.get({ data: { ...nameFields(operation, nameIn), ...fields } })
}

/** A direct gateway call: exactly these fields, no toast, and 203 is a code like any other. */
export function postDirect<K extends Operation>(operation: K, ...[fields, nameIn]: Arguments<K>): Promise<Answer<K>> {
  const call = async () => {
    await lookup.done
    const url = globalData.PLXR_API_URL || storage.get('PLXR_API_URL')
    return asEnvelope(await send(url, { ...nameFields(operation, nameIn), ...fields }, { method: 'POST' })) as Answer<K>
  }
  return abandonable(call())
}

export const upLoad = (filePath: string, extra?: ApiRequest) => client.upLoad(filePath, extra)

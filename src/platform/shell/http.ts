import { CapacitorHttp, type HttpOptions, type HttpResponse } from '@capacitor/core'
import { toDataUrl } from '../blobs'
import type { Transport } from '../http'
import { userAgent } from '../system'
import { isIos } from './plugin'

/** Native, so that the gateway need not allow the web view's origin. */
export const nativeTransport: Transport = async ({ url, method, header, body, timeout }) => {
  // A form stays text: from a record, iOS would send every number as empty.
  const content = body instanceof FormData ? await multipart(body) : { headers: header, data: body }
  const { status, data, headers } = await nativeRequest({ url, method, responseType: 'text', ...content }, timeout)
  const date = Object.entries(headers ?? {}).find(([name]) => name.toLowerCase() === 'date')?.[1]
  // The plugin parses whatever is labelled JSON, asked or not.
  return { status, date, text: typeof data === 'string' ? data : JSON.stringify(data ?? '') }
}

export function nativeRequest(options: HttpOptions, timeout: number): Promise<HttpResponse> {
  const headers = {
    'User-Agent': userAgent(),
    'Cache-Control': 'no-cache, no-store',
    // When a connection that it has used before breaks, Android silently sends the request again, even a payment.
    ...(!isIos() && { Connection: 'close' }),
    ...options.headers,
  }
  return new Promise((resolve, reject) => {
    // The plugin's own limits count only silence, and a trickling answer never reaches them.
    const timer = setTimeout(() => reject(new Error('timeout')), timeout)
    CapacitorHttp.request({ ...options, headers, connectTimeout: timeout, readTimeout: timeout })
      .then(resolve, reject)
      .finally(() => clearTimeout(timer))
  })
}

async function multipart(form: FormData): Promise<Partial<HttpOptions>> {
  const parts = [...form].map(async ([key, value]) => {
    if (typeof value === 'string') return { key, type: 'string', value }
    const base64 = (await toDataUrl(value)).replace(/^.*,/, '')
    const contentType = value.type || 'application/octet-stream'
    return { key, type: 'base64File', value: base64, fileName: value.name, contentType }
  })
  return { headers: { 'content-type': 'multipart/form-data' }, dataType: 'formData', data: await Promise.all(parts) }
}

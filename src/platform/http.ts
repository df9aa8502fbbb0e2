import { noteServerTime } from './clock'
import { isWebAddress } from './url'

export const FORM_HEADER = { 'content-type': 'application/x-www-form-urlencoded' }
const TIMEOUT = 60_000

/** No answer came: no connection, a time-out, a proxy's error page, or no address to ask. */
export class TransportError extends Error {
  constructor(readonly errMsg: string) {
    super(errMsg)
  }
}

export interface HttpRequest {
  url: string
  method: 'GET' | 'POST'
  header: Record<string, string>
  body?: string | FormData
  timeout: number
}

export interface HttpAnswer {
  status: number
  text: string
  /** The header, where it can be read: a browser hides another origin's. */
  date?: string | null
}

/** Resolves whatever the HTTP status; rejects when nothing came. */
export type Transport = (request: HttpRequest) => Promise<HttpAnswer>

export const fetchTransport: Transport = async ({ url, method, header, body, timeout }) => {
  const abort = new AbortController()
  const timer = setTimeout(() => abort.abort(), timeout)
  try {
    const response = await fetch(url, { method, headers: header, body, cache: 'no-store', signal: abort.signal })
    return { status: response.status, date: response.headers.get('date'), text: await response.text() }
  } finally {
    clearTimeout(timer)
  }
}

let transport = fetchTransport

export function useTransport(next: Transport) {
  transport = next
}

let lost = 0
/** How many requests have had no answer so far. */
export const countLost = () => lost

function lose(how: string) {
  lost++
  return new TransportError(`request:fail${how}`)
}

/** Whether the app's own server can be reached, which says nothing about the operator's. The back key waits for it. */
export const isOnline = () =>
  transport({ url: location.href, method: 'GET', header: {}, timeout: 3000 }).then(
    ({ status }) => status < 300,
    () => false,
  )

const awaitingAnswer: (() => void)[] = []

/**
 * Resolves when the server has next answered any request: the sign that a lost connection is back. It takes a second at
 * least, or what fails by itself would be asked for again with each of a page's answers.
 */
export async function nextAnswer() {
  const answered = new Promise<void>((resolve) => awaitingAnswer.push(resolve))
  await new Promise((resolve) => setTimeout(resolve, 1000))
  await answered
}

export interface SendOptions {
  method?: 'GET' | 'POST'
  header?: Record<string, string>
}

/** Sends the fields as a form, or in the query of a GET. Resolves with the parsed JSON, else with the bare text. */
export function send(url: string, fields: object, { method = 'GET', header = FORM_HEADER }: SendOptions = {}) {
  const form = new URLSearchParams(formEntries(fields)).toString()
  if (method === 'POST') return exchange({ url, method, header, body: form, timeout: TIMEOUT })
  const joint = !form || /[?&]$/.test(url) ? '' : url.includes('?') ? '&' : '?'
  return exchange({ url: url + joint + form, method, header: {}, timeout: TIMEOUT })
}

/** Uploads the picture at `filePath`, as the phone's chooser named it, in the multipart part `name`. */
export async function upload(url: string, filePath: string, name: string, fields: object, timeout = TIMEOUT) {
  const file = await download(filePath)
  const body = new FormData()
  for (const [key, value] of formEntries(fields)) body.append(key, value)
  body.append(name, new File([file], `${name}.${/\/(\w+)/.exec(file.type)?.[1] ?? 'jpg'}`, { type: file.type }))
  return exchange({ url, method: 'POST', header: {}, body, timeout })
}

export async function download(address: string): Promise<Blob> {
  try {
    // An empty address would fetch the app's own page. The cache may hold an `<img>`'s copy, which no script may read.
    const response = address ? await fetch(address, { cache: 'no-store' }) : undefined
    if (response?.ok) return await response.blob()
  } catch {
    // reported below, like a refusal
  }
  throw new TransportError('download:fail')
}

async function exchange(request: HttpRequest): Promise<unknown> {
  if (!isWebAddress(request.url)) throw new TransportError('request:fail invalid url')
  const sentAt = Date.now()
  const { status, text, date } = await transport(request).catch(() => {
    // The cause may quote the address, and with it a token.
    throw lose('')
  })
  const body = parse(text)
  // Only an envelope shows that the server itself has spoken.
  const enveloped = isRecord(body) && 'code' in body
  if (enveloped) {
    noteServerTime(date, sentAt)
    for (const wake of awaitingAnswer.splice(0)) wake()
  } else if (status >= 300) throw lose(` status ${status}`)
  // A hotel network's sign-in page.
  else if (/^\s*</.test(text)) lost++
  return body
}

function parse(answer: string): unknown {
  // A browser drops a byte order mark, the native side does not.
  const text = answer.trim()
  try {
    return JSON.parse(text) ?? ''
  } catch {
    return text
  }
}

function formEntries(fields: object): [string, string][] {
  return Object.entries(fields).flatMap(([key, value]) => (value === undefined ? [] : [[key, formValue(value)]]))
}

function formValue(value: unknown): string {
  if (!isRecord(value)) return String(value ?? '')
  return Array.isArray(value) && !value.some(isRecord) ? value.join(',') : JSON.stringify(value)
}

const isRecord = (value: unknown): value is object => typeof value === 'object' && value !== null

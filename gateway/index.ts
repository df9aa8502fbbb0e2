import type { IncomingMessage, ServerResponse } from 'node:http'
import { buffer } from 'node:stream/consumers'
import type { Operation } from '@/api'
import { documents, handlers } from './areas'
import { createShop } from './demo'
import { refuse, Refusal, type Context, type Reply } from './handlers'
import { isNamedRight } from './operationNames'
import { findPicture, type Content } from './pictures'
import { catchUp, now } from './rules/clock'
import { sessions } from './rules/sessions'

const RECORD_LIMIT = 2000

export interface RecordedRequest {
  /** The operation's name; for a document, its path. */
  operation: string
  method: string
  /** Path and query. */
  url: string
  /** The form of a POST, the query of a GET. */
  fields: Record<string, string>
  file?: File
  filePart?: string
}

/** Cuts the connection, when an interceptor returns it. */
export const CUT = Symbol('cut')

/** Stands before the gateway's own answer, which `usual` gives. A text or a `Response` is sent as it is, the rest as JSON. */
export type Interceptor = (request: RecordedRequest, usual: () => Promise<unknown>) => unknown

export type Gateway = ReturnType<typeof createGateway>

/** A stand-in for the operator's server, with a fresh demo shop in memory. */
export function createGateway(log: (line: string) => void = () => {}) {
  const shop = createShop()
  const requests: RecordedRequest[] = []
  const interceptors: Interceptor[] = []

  async function answer({ operation, fields, file, filePart }: RecordedRequest, url: URL): Promise<unknown> {
    const token = fields.access_id ?? ''
    const context: Context = { shop, origin: url.origin, token, user: sessions(shop).get(token), file, filePart, log }
    catchUp(shop)
    try {
      const document = documents[url.pathname]
      if (document) return await document(fields, context)
      const knownStore = url.searchParams.get('store_id') === String(shop.mall.id)
      if (!knownStore && operation !== 'wx.index.store') refuse('商城不存在', 400)
      if (!isOperation(operation) || !isNamedRight(operation, fields)) refuse(`接口不存在：${operation}`, 501)
      const handler = handlers[operation] as (fields: object, context: Context) => Reply
      return await handler(fields, context)
    } catch (error) {
      if (error instanceof Refusal) return error.reply
      throw error
    }
  }

  async function serve(incoming: IncomingMessage, response: ServerResponse, url: URL) {
    const request = await readRequest(incoming, url)
    if (requests.push(request) > RECORD_LIMIT) requests.shift()
    const respond = interceptors.reduce<() => Promise<unknown>>(
      (usual, interceptor) => async () => interceptor(request, usual),
      () => answer(request, url),
    )
    const body = await respond()
    if (body === CUT) return cut(response)
    if (body instanceof Response) return void response.writeHead(body.status).end(await body.text())
    response.setHeader('cache-control', 'no-store')
    response.setHeader('date', new Date(now(shop)).toUTCString())
    if (typeof body === 'string') return send(response, { type: 'text/html; charset=utf-8', body })
    // Records hold picture paths, also inside HTML and comma lists; the app gets whole addresses.
    const json = JSON.stringify(body).replace(/(?<=["',])\/pic\//g, `${url.origin}/pic/`)
    send(response, { type: 'application/json; charset=utf-8', body: json })
  }

  async function middleware(incoming: IncomingMessage, response: ServerResponse, next: (url: URL) => void) {
    try {
      const url = new URL(incoming.url ?? '/', `http://${incoming.headers.host}`)
      if (url.pathname.startsWith('/pic/')) send(response, await findPicture(shop, url.pathname))
      else if (isEndpoint(url) || documents[url.pathname]) await serve(incoming, response, url)
      else next(url)
    } catch (error) {
      console.error(error)
      response.writeHead(500).end('Internal Server Error')
    }
  }

  return { shop, requests, interceptors, middleware }
}

const isOperation = (name: string): name is Operation => Object.keys(handlers).includes(name)

const isEndpoint = (url: URL) => url.pathname === '/gw' || url.pathname === '/gw_trail'

export function send(response: ServerResponse, content: Content | undefined) {
  if (content) response.writeHead(200, { 'content-type': content.type }).end(content.body)
  else response.writeHead(404).end()
}

/** Breaks off within the body: a browser would silently repeat a request that got no byte at all. */
function cut(response: ServerResponse) {
  response.writeHead(200, { 'content-length': 100 }).write('{', () => response.destroy())
}

async function readRequest(incoming: IncomingMessage, url: URL): Promise<RecordedRequest> {
  const method = incoming.method ?? 'GET'
  const headers = { 'content-type': incoming.headers['content-type'] ?? '' }
  const form = method === 'POST' ? await new Response(await buffer(incoming), { headers }).formData() : url.searchParams
  const request: RecordedRequest = { operation: url.pathname, method, url: url.pathname + url.search, fields: {} }
  for (const [key, value] of form) {
    if (typeof value === 'string') request.fields[key] = value
    else Object.assign(request, { file: value, filePart: key })
  }
  const { api, module, action, app, m } = request.fields
  if (isEndpoint(url)) request.operation = api ?? [module, action, app ?? m].join('/')
  return request
}

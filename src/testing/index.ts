// For unit tests. Each starts with empty storage, a fresh store and no network.
import { flushPromises, mount } from '@vue/test-utils'
import { onTestFinished, vi, type Mocked } from 'vitest'
import { h, type Component } from 'vue'
import { bootstrap } from '@/bootstrap'
import { globalData } from '@/common/globalData'
import { operationOf } from '@/common/req/operation'
import { useTransport, type HttpRequest } from '@/platform/http'
import { reLaunch, stack } from '@/platform/pages'
import { usePageTable } from '@/platform/pages/navigation'
import PageStack from '@/platform/pages/PageStack.vue'
import { usePhone, type Phone } from '@/platform/phone'
import { browserPhone } from '@/platform/phone/browser'
import { storage } from '@/platform/storage'
import { routes, type Route } from '@/routes'

export const API_URL = 'https://api.test/gw?store_id=1&store_type=2'

export interface Sent extends HttpRequest {
  operation: string
  fields: Record<string, unknown>
}

/** Answers every request with what `reply` returns (a text or a `Response` as it is); throwing cuts the connection. */
export function fakeServer(reply: (request: Sent) => unknown = () => ({ code: 200 })): Sent[] {
  const sent: Sent[] = []
  storage.set('PLXR_API_URL', API_URL)
  globalData.PLXR_API_URL = API_URL
  useTransport(async (request) => {
    const { body = new URL(request.url).search } = request
    const fields = Object.fromEntries(body instanceof FormData ? body : new URLSearchParams(body))
    const record = { ...request, operation: operationOf(fields), fields }
    sent.push(record)
    const answer = await reply(record)
    if (answer instanceof Response) return { status: answer.status, text: await answer.text() }
    return { status: 200, text: typeof answer === 'string' ? answer : JSON.stringify(answer) }
  })
  return sent
}

/** A phone that records its calls. Every service resolves with nothing until the test says otherwise. */
export function recordingPhone(): Mocked<Phone> {
  const services = Object.keys(browserPhone).map((name) => [name, vi.fn(async () => {})])
  const recorder: Mocked<Phone> = Object.fromEntries(services)
  usePhone(recorder)
  return recorder
}

/** Runs the page stack with these pages; every other route gets a blank one. The first given route is opened. */
export async function mountPages(pages: Partial<Record<Route, Component>> = { '/pages/tabBar/home': blank() }) {
  usePageTable({ routes, loadPage: async (route) => pages[route as Route] ?? blank() })
  const app = mount(PageStack, { global: { plugins: [bootstrap] }, attachTo: document.body })
  onTestFinished(() => {
    for (const page of stack.splice(0)) page.unload()
    app.unmount()
  })
  await reLaunch(Object.keys(pages)[0] ?? '')
  await flushPromises()
  return app
}

export const openRoutes = () => stack.map((page) => page.route)

const blank = (): Component => ({ render: () => h('div') })

/** Whether a promise settles once everything that is ready to run has run. */
export function settles(promise: Promise<unknown>): Promise<boolean> {
  const settled = Promise.allSettled([promise]).then(() => true)
  return Promise.race([settled, new Promise<boolean>((resolve) => setTimeout(resolve, 20, false))])
}

/** An answer that the test gives when it chooses. */
export function deferred<T = unknown>() {
  let resolve: (value: T) => void = () => {}
  const promise = new Promise<T>((give) => (resolve = give))
  return { promise, resolve }
}

import { nextTick, ref, shallowReactive, type Component } from 'vue'
import type { Route } from '@/routes'
import { endDialogsOf, hideLoading, NO_CONNECTION, toast } from '../feedback'
import { isOnline } from '../http'
import { log } from '../log'
import { startedBy, systemInfo } from '../system'
import { splitQuery, withQuery, type Query, type QueryValues } from '../url'
import { mayLeave, mayReload } from './longForms'
import { backWaits, closeTopOverlay } from './overlays'
import { currentPage, Page, stack, type PageRoute } from './page'

/** A route of the table; as text it may be relative to the current page and may carry a query. */
export type Destination = Route | (string & {})

export interface PageTable {
  routes: Record<string, PageRoute>
  loadPage(route: string): Promise<Component>
}

export const HOME = '/pages/tabBar/home'
export const NOT_FOUND = '/pagesD/404/404'

export const isTopLevel = (route: string) => route.startsWith('/pages/tabBar/')

/** How the latest change of the stack is drawn. */
export const motion = ref<'push' | 'pop' | 'none'>('none')

let table: PageTable

export function usePageTable(next: PageTable) {
  table = next
}

export const settingsOf = (route: string): PageRoute => table.routes[route] ?? {}

// Each operation resolves with false when it was refused: an unknown route, or a page whose code did not load.

/** Opens a page on top. */
export function navigateTo(to: Destination, query?: QueryValues) {
  return go('open', withQuery(to, query), (target) => open(target, stack.length, 'push'))
}

/** Replaces the current page. */
export function redirectTo(to: Destination, query?: QueryValues) {
  return go('replace', withQuery(to, query), (target) =>
    open(target, Math.max(stack.length - 1, 0), isTopLevel(target.route) ? 'none' : 'push'),
  )
}

/** Closes every page and opens one. */
export function reLaunch(to: Destination, query?: QueryValues) {
  return go('relaunch', withQuery(to, query), (target) => open(target, 0, 'none'))
}

/** Shows a top-level page with everything above it closed. A query is not delivered. */
export function switchTab(to: Destination) {
  return go('switch', to, async ({ route }) => {
    if (!isTopLevel(route)) return false
    const at = stack.map((page) => page.route).lastIndexOf(route)
    return at < 0 ? open({ route, query: {} }, 0, 'none') : change(at + 1, 'pop')
  })
}

/** Goes back, at most to the lowest page. From the only page the way back is the home tab. */
export function navigateBack(delta = 1) {
  if (stack.length < 2) return switchTab(HOME)
  return enqueue(`back ${currentPage()?.id}`, () => change(Math.max(stack.length - delta, 1), 'pop'))
}

/** The user's own way back. False when there is nothing left to close: then the app is to be left. */
export function pressBack(): boolean {
  const page = currentPage()
  if (closeTopOverlay() || page?.emit('onBackPress').includes(true)) return true
  if (!page || stack.every(({ settings }) => settings.quit)) return false
  void mayLeave(page).then((leaves) => leaves && navigateBack())
  return true
}

const SETTLED_AFTER = 1000

/** Once `page` has settled, fetches the code of one that is likely to be next, so that the tap need not wait for it. */
export function preloadPage(page: Page, to: Destination) {
  const { path } = splitQuery(to)
  page.after(SETTLED_AFTER, () => table.loadPage(path)).catch(() => log('page did not load', path))
}

interface Target {
  route: string
  query: Query
}

/** The route and query that a text names, or nothing when the table has no such route. */
export function resolveRoute(url: string): Target | undefined {
  const { path, query } = splitQuery(url)
  const segments = path.startsWith('/') ? [''] : (currentPage()?.route ?? '/').split('/').slice(0, -1)
  for (const segment of path.replace(/^\//, '').split('/')) {
    if (segment === '..') segments.length = Math.max(segments.length - 1, 1)
    else if (segment !== '.') segments.push(segment)
  }
  const route = segments.join('/')
  return table.routes[route] && { route, query }
}

async function go(kind: string, url: string, operation: (target: Target) => Promise<boolean>) {
  const target = resolveRoute(url)
  if (target) return enqueue(`${kind} ${withQuery(target.route, target.query)}`, () => operation(target))
  log('unknown route', splitQuery(url).path)
  return false
}

/** The step that was asked for last, until it has ended. */
let last: { name: string; result: Promise<boolean> } | undefined
let queue: Promise<unknown> = Promise.resolve()

/** Operations run in the order they were asked for. The same one twice in a row, as after a double tap, runs once. */
function enqueue(name: string, operation: () => Promise<boolean>) {
  if (last?.name === name) return last.result
  const result: Promise<boolean> = queue.then(operation).finally(() => {
    if (last?.result === result) last = undefined
  })
  last = { name, result }
  queue = result.catch(() => undefined)
  return result
}

async function load(route: string) {
  const component = await table.loadPage(route).catch(() => undefined)
  if (!component) log('page did not load', route)
  return component
}

const pageOf = ({ route, query }: Target, component: Component) =>
  shallowReactive(new Page(route, query, settingsOf(route), component))

async function open(target: Target, keep: number, how: typeof motion.value) {
  let component = await load(target.route)
  if (!component && (await isOnline())) {
    component = await load(target.route)
    if (!component && (await mayStartAnew(stack.slice(0, keep)))) return startAnew(keep, how, target)
  }
  if (component) return change(keep, how, pageOf(target, component))
  toast(NO_CONNECTION)
  return false
}

/** In this document. The browser's own `userActivation` may outlast a reload, and would allow the next without end. */
let tapped = false
addEventListener('click', () => (tapped = true), { capture: true, once: true })

/**
 * Most browsers ask for a lost file only once in the life of a document, and a new build may have replaced it: only a new
 * document gets the page, and opens those below it again. What opens without a tap may have it once, not for ever.
 */
const mayStartAnew = async (staying: Page[]) =>
  !systemInfo().native && !backWaits() && (tapped || startedBy() === 'navigate') && mayReload(staying)

const nothing: Component = () => null
const unloaded = (target: Target, awaited = false) =>
  Object.assign(pageOf(target, nothing), { broken: true, barless: true, awaited })

async function startAnew(keep: number, how: typeof motion.value, ...targets: Target[]) {
  await change(keep, how, ...targets.map((target) => unloaded(target, true)))
  location.reload()
  return true
}

/**
 * Opens what a reload has closed, lowest first. The covered pages are created at once, since those above them leave
 * things for them, and get their first show when they are uncovered. Where one does not load, a link's document is
 * loaded once more. After that it is left out; the top one, which may have a payment to tell, opens in its failed state.
 */
export function reopen(addresses: string[]) {
  return enqueue('reopen', async () => {
    const targets = addresses.flatMap((address) => resolveRoute(address) ?? [])
    const components = await Promise.all(targets.map(({ route }) => load(route)))
    if (components.includes(undefined)) {
      if (startedBy() === 'navigate' && (await isOnline())) return startAnew(0, 'none', ...targets)
      toast(NO_CONNECTION)
    }
    const pages = targets.flatMap((target, at) => {
      const component = components[at]
      if (component) return pageOf(target, component)
      return at === targets.length - 1 ? unloaded(target) : []
    })
    return pages.length > 0 && change(0, 'none', ...pages)
  })
}

/** Closes pages under the one on top, which stays. */
export function closeBelow(isToClose: (page: Page) => boolean) {
  const closing = stack.slice(0, -1).filter(isToClose)
  stack.splice(0, stack.length, ...stack.filter((page) => !closing.includes(page)))
  close(closing.reverse())
}

function close(pages: Page[]) {
  for (const page of pages) {
    endDialogsOf(page)
    page.unload()
  }
}

async function change(keep: number, how: typeof motion.value, ...opened: Page[]) {
  motion.value = how
  const closing = stack.splice(keep).reverse()
  // A mask must not outlive the page that raised it.
  if (closing.length) hideLoading()
  close(closing)
  currentPage()?.setShown(!opened.length)
  stack.push(...opened)
  await nextTick()
  return true
}

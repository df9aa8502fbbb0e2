import { inject, shallowReactive, type Component, type ComponentPublicInstance, type InjectionKey } from 'vue'
import { report } from '../log'
import { withQuery, type Query } from '../url'

export interface PageRoute {
  title?: string
  /** The page draws its own top bar, or none. */
  ownBar?: boolean
  pullDown?: boolean
  /** The back key leaves the app here, unless other pages lie below. */
  quit?: boolean
  background?: string
  slideUp?: boolean
  /**
   * A link from outside may open it, with any query: only for what share links and posters name, and the tabs. A text
   * names what the query must hold. A browser opens all others too, but those with `false`: a receipt that believes its
   * query would show anybody's words.
   */
  link?: boolean | string
  /** It edits what the page below holds, which a reload has lost: that page opens without it. */
  ofBelow?: boolean
  /** The `fatherId` of its query is the user's own id, not that of a referrer to remember. */
  keepsReferrer?: boolean
}

export interface PageHooks {
  /** Once, before the first show. */
  onLoad?(query: Query): unknown
  /**
   * Before the first draw, and on every return to the page. Also on the top page when the app was in the background for
   * some minutes: then it is `resumed`, and only renews what it shows, since the user goes on where they were.
   */
  onShow?(resumed?: boolean): unknown
  /**
   * For a page that loads once: the app was in the background for some minutes, and what it shows is out of date. A
   * covered page hears of it after its next show.
   */
  onOutdated?(): unknown
  /** On the top page, when the app returns from the background; never after one of the phone's services. */
  onResume?(): unknown
  onReady?(): unknown
  onHide?(): unknown
  onUnload?(): unknown
  onPageScroll?(event: { scrollTop: number }): unknown
  onReachBottom?(): unknown
  /** The indicator turns until the returned promise settles. */
  onPullDownRefresh?(): unknown
  /** For the back key, the edge swipe and the title bar's arrow. Returning true keeps the page open. */
  onBackPress?(): unknown
}

type Hook = (...args: unknown[]) => unknown

export const stack = shallowReactive<Page[]>([])

/** The page on top. */
export const currentPage = (): Page | undefined => stack[stack.length - 1]

let calling: Page | undefined

/** The page to which a call that starts now belongs: the one on top, unless a covered one's load or ticker makes it. */
export const callingPage = () => calling ?? currentPage()

function callFor<T>(page: Page, work: () => T) {
  calling = page
  try {
    return work()
  } finally {
    calling = undefined
  }
}

let pageCount = 0

/** One opening of a route. Its components reach it as `this.$page`, or by `usePage()`. */
export class Page {
  readonly id = ++pageCount
  title: string
  vm?: ComponentPublicInstance
  scroller?: HTMLElement
  closed = false
  /** A top-level page without the bottom bar: the frame gives it an arrow, which leads home. */
  barless = false
  /** It threw while it was opened or drawn; the frame shows the failed state in its place. */
  broken = false
  /** A new document is on its way, which opens the page. */
  awaited = false
  /** Guarded actions that were started here and have not ended. */
  actionsOut = 0
  /** `onOutdated` is still to come. */
  outdated = false
  /** What a reload in a browser opens in its place; nothing where its own address does. */
  reloadsAs?: () => string | undefined
  private shown = false
  private readonly awaitingShow: (() => void)[] = []
  /** How to end each. */
  private readonly tickers = new Map<string, () => void>()

  constructor(
    readonly route: string,
    readonly query: Query,
    readonly settings: PageRoute,
    readonly component: Component,
  ) {
    this.title = settings.title ?? ''
  }

  get isTop(): boolean {
    return currentPage()?.id === this.id
  }

  get address(): string {
    return this.reloadsAs?.() ?? withQuery(this.route, this.query)
  }

  /** Runs `step` after `ms` if this page is on top then. Awaited inside a guard, it keeps the page busy meanwhile. */
  async after(ms: number, step: () => unknown) {
    await new Promise((resolve) => setTimeout(resolve, ms))
    if (this.isTop) await step()
  }

  /** For what opens a page, a sheet or a popup after a wait: it opens nothing over a page that came meanwhile. */
  unlessLeft(open: () => unknown) {
    return () => (this.isTop ? open() : undefined)
  }

  /** The ending after a success: like `after`, but a covered page stays busy and runs `step` at its next show. */
  async conclude(ms: number, step: () => unknown) {
    await new Promise((resolve) => setTimeout(resolve, ms))
    while (!this.isTop && !this.closed) await new Promise<void>((resolve) => this.awaitingShow.push(resolve))
    if (!this.closed) await step()
  }

  /**
   * Ticks until `stop(name)` or until the page closes. Starting a name again replaces its ticker.
   * A tick that returns a promise, as a poll does, is not repeated until that has settled.
   * In the background none comes; one that was due meanwhile comes with the return.
   */
  every(name: string, ms: number, tick: () => unknown) {
    this.stop(name)
    if (this.closed) return
    let out = false
    let missed = false
    const beat = () => {
      missed = document.hidden
      if (out || missed) return
      const result = callFor(this, tick)
      if (!(result instanceof Promise)) return
      out = true
      void result.finally(() => (out = false))
    }
    const catchUp = () => missed && beat()
    const timer = setInterval(beat, ms)
    document.addEventListener('visibilitychange', catchUp)
    this.tickers.set(name, () => {
      clearInterval(timer)
      document.removeEventListener('visibilitychange', catchUp)
    })
  }

  stop(name: string) {
    this.tickers.get(name)?.()
    this.tickers.delete(name)
  }

  scrollTo(top: number, behavior: ScrollBehavior = 'auto') {
    this.scroller?.scrollTo({ top, behavior })
  }

  // The rest is called by the stack and the frame.

  emit<K extends keyof PageHooks>(name: K, ...args: Parameters<Required<PageHooks>[K]>): unknown[] {
    const hooks = (this.vm?.$options[name] ?? []) as Hook[]
    return hooks.map((hook) => {
      try {
        return hook.apply(this.vm, args)
      } catch (error) {
        if (name === 'onLoad' || name === 'onShow') this.broken = true
        return report(error)
      }
    })
  }

  load(vm: ComponentPublicInstance) {
    this.vm = vm
    callFor(this, () => this.emit('onLoad', { ...this.query }))
    if (this.isTop) this.setShown(true)
  }

  setShown(shown: boolean) {
    if (!this.vm || this.shown === shown) return
    this.shown = shown
    this.emit(shown ? 'onShow' : 'onHide')
    if (!shown) return
    if (this.outdated) this.emit('onOutdated')
    this.outdated = false
    this.wake()
  }

  unload() {
    this.closed = true
    for (const name of this.tickers.keys()) this.stop(name)
    this.emit('onUnload')
    this.wake()
  }

  private wake() {
    for (const resolve of this.awaitingShow.splice(0)) resolve()
  }
}

export const pageKey: InjectionKey<Page> = Symbol('page')

export function usePage(): Page {
  const page = inject(pageKey)
  if (!page) throw new Error('usePage() needs a page around the component')
  return page
}

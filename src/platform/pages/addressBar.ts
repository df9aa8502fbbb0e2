import { watchEffect } from 'vue'
import { isDemo } from '../demo'
import { log } from '../log'
import { startedBy, systemInfo } from '../system'
import { parseRecord } from '../url'
import { HOME, navigateTo, NOT_FOUND, pressBack, reLaunch, reopen, resolveRoute, settingsOf } from './navigation'
import { currentPage, stack } from './page'

// The browser's history does not mirror the stack. The app stands on an entry above the one it was started at;
// a step down from there is taken as the back key and undone. That entry also keeps what a reload needs.

interface Entry {
  step: number
  /** The addresses of the pages below, lowest first. */
  below: string[]
  /** JSON text, since the browser takes no reactive records. */
  kept: string
}

/** What the open pages rely on besides their addresses. */
export interface PageMemory {
  keep(): object
  /** Returns how many of the lowest pages are to stay closed. */
  giveBack(kept: object): number
}

let standing = 0
let memory: PageMemory = { keep: () => ({}), giveBack: () => 0 }

/** Empty for one that a link or the user has made. */
const entry = (): Partial<Entry> => history.state ?? {}
const addressShown = () => location.hash.slice(1)

/**
 * WeChat on iPhones refuses while its own scripts are not ready, and Safari after many in a row. Then the app goes on
 * without the entry, and the next step writes it.
 */
function write(how: 'pushState' | 'replaceState', state: Partial<Entry>, address?: string) {
  try {
    history[how](state, '', address)
    return true
  } catch {
    log('the browser refused an entry')
    return false
  }
}

const routeOf = (address: string) => resolveRoute(address)?.route ?? NOT_FOUND

/** Whether the store exists is for this launch's lookup to say. */
const mayReopen = (address: string, at: number) =>
  routeOf(address) !== NOT_FOUND && !(at > 0 && settingsOf(routeOf(address)).ofBelow)

/** Anyone can write a link to a tenant's shop. In the demo every page can be named. */
const mayFollow = (address: string) => isDemo || settingsOf(routeOf(address)).link !== false

const LEFT = 'entryLeft'

interface Left {
  state: Partial<Entry>
  address: string
  /** The address at which the reload began. */
  from: string
}

let from = ''

function keepEntry() {
  const left: Left = { state: entry(), address: addressShown(), from }
  sessionStorage.setItem(LEFT, JSON.stringify(left))
}

/** If the address changes while a reload waits for its document, Chromium gives that the old address and no state. */
function recallEntry() {
  if (history.state || startedBy() !== 'reload') return
  const left = parseRecord<Left>(sessionStorage.getItem(LEFT) ?? '')
  // Another address is that of a link, which was reloaded before the app had started.
  if (left?.from === addressShown()) write('replaceState', left.state ?? {}, `#${left.address}`)
}

/** Opens the pages that the browser's entry names, else the home tab, and keeps the entry in step from then on. */
export async function openEntryPage(pageMemory: PageMemory) {
  memory = pageMemory
  recallEntry()
  const { step, below = [], kept } = entry()
  standing = step ?? 0
  write('replaceState', { ...entry(), step: standing })
  // The shell's web view may have reloaded itself: there the app starts as always. And only an entry that the app has
  // written keeps something; the one below it still holds what a link has said.
  const named = systemInfo().native || (!kept && !mayFollow(addressShown())) ? '' : addressShown()
  const closed = named ? memory.giveBack(parseRecord(kept) ?? {}) : 0
  const addresses = [...below, named].slice(closed).filter(mayReopen)
  // From the first page on: where its code was lost, the document is loaded anew and reads the entry.
  watchEffect(showAddress)
  if (!named || !(await reopen(addresses))) await reLaunch(HOME)

  addEventListener('popstate', onHistoryMove)
  addEventListener('beforeunload', () => (from = addressShown()))
  addEventListener('pagehide', keepEntry)
  addEventListener('click', standOnTap, true)
  watchEffect(() => (document.title = currentPage()?.title || systemInfo().appName))
}

function showAddress() {
  const page = currentPage()
  if (!page) return
  const below = stack.slice(0, -1).map(({ address }) => address)
  const kept = JSON.stringify(memory.keep())
  if (standing === 0) stepUp()
  write('replaceState', { step: standing, ...entry(), below, kept }, `#${page.address}`)
}

/** The entry that is left is known by its step, which may have been refused before. */
function stepUp() {
  const here = { step: standing, ...entry() }
  if (write('replaceState', here) && write('pushState', { ...here, step: standing + 1 })) standing++
}

/** WebKit's back button passes over what was added before the first tap: it would leave the shop at once. */
function standOnTap() {
  if (standing === 1) stepUp()
}

function onHistoryMove() {
  const { step } = entry()
  if (step === undefined) {
    // an address typed or followed while the app runs
    write('replaceState', { step: ++standing })
    const opened = mayFollow(addressShown()) ? navigateTo(addressShown()) : Promise.resolve()
    void opened.then(showAddress)
  } else if (step >= standing) {
    standing = step
    showAddress()
  } else if (pressBack()) {
    history.go(standing - step)
  } else {
    // By way of the lowest entry: where nothing lies below, the app stays, and the next press is to leave the tab.
    showAddress()
    standing = step
    history.go(-step || -1)
  }
}

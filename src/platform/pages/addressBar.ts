import { watchEffect } from 'vue'
import { systemInfo } from '../system'
import { withQuery } from '../url'
import { HOME, navigateTo, NOT_FOUND, pressBack, reLaunch, resolveRoute } from './navigation'
import { currentPage } from './page'

// The browser's history does not mirror the stack. The app stands on an entry above the one it was started at;
// a step down from there is taken as the back key and undone.

let standing = 0

const stepOfEntry = (): number | undefined => history.state?.step
const routeInAddress = () => location.hash.slice(1)

/** Opens the page that the address names, else the home tab, and keeps the address in step from then on. */
export async function openEntryPage() {
  standing = stepOfEntry() ?? 0
  history.replaceState({ step: standing }, '')
  // The shell has an address only after its web view reloaded itself, and that page has lost what it stood on.
  const named = systemInfo().native ? undefined : resolveRoute(routeInAddress())
  // Whether the store exists is for this launch's lookup to say.
  const opened = await reLaunch(named && named.route !== NOT_FOUND ? routeInAddress() : HOME)
  if (!opened) await reLaunch(HOME)

  addEventListener('popstate', onHistoryMove)
  addEventListener('click', standOnTap, true)
  watchEffect(showAddress)
  watchEffect(() => (document.title = currentPage()?.title || systemInfo().appName))
}

function showAddress() {
  const page = currentPage()
  if (!page) return
  if (standing === 0) history.pushState({ step: ++standing }, '')
  history.replaceState(history.state, '', `#${withQuery(page.route, page.query)}`)
}

/** WebKit's back button passes over what was added before the first tap: it would leave the shop at once. */
function standOnTap() {
  if (standing === 1) history.pushState({ step: ++standing }, '')
}

function onHistoryMove() {
  const step = stepOfEntry()
  if (step === undefined) {
    // an address typed or followed while the app runs
    history.replaceState({ step: ++standing }, '')
    void navigateTo(routeInAddress()).then(showAddress)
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

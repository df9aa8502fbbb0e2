export {
  closeBelow,
  HOME,
  navigateBack,
  navigateTo,
  NOT_FOUND,
  preloadPage,
  pressBack,
  redirectTo,
  reLaunch,
  resolveRoute,
  switchTab,
  type Destination,
} from './navigation'
export { askBeforeLeaving, mayLeave } from './longForms'
export { backWaits, holdBackKey, whileBackWaits } from './overlays'
export { callingPage, currentPage, stack, usePage, type Page, type PageRoute } from './page'

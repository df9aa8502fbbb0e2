export {
  HOME,
  navigateBack,
  navigateTo,
  preloadPage,
  pressBack,
  redirectTo,
  reLaunch,
  resolveRoute,
  switchTab,
  type Destination,
} from './navigation'
export { holdBackKey } from './overlays'
export { currentPage, stack, usePage, type Page, type PageRoute } from './page'

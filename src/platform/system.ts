import { displayName, version, versionCode } from '../../package.json'
import { isDemo } from './demo'

export interface SystemInfo {
  /** From the user agent, so a phone's browser counts as that phone, HarmonyOS as Android; a desktop is "other". */
  osName: 'android' | 'ios' | 'other'
  /** Running in the shell, not in a browser. */
  native: boolean
  language: string
  appName: string
  versionName: string
  versionCode: number
  statusBarHeight: number
  /** The safe area's bottom inset. */
  bottomLift: number
}

let known: SystemInfo | undefined

/** Measured once and shared. */
export function systemInfo(): SystemInfo {
  return (known ??= {
    osName: osName(),
    native: false,
    language: navigator.language,
    appName: displayName,
    versionName: version,
    versionCode,
    ...safeArea(),
  })
}

/** For the shell, which knows better than the web view. */
export function amendSystemInfo(facts: Partial<SystemInfo>) {
  known = { ...systemInfo(), ...facts }
}

/** Something that was installed and can be updated. The demo plays it in a browser. */
export const isInstalled = () => isDemo || systemInfo().native

/** How a browser came to this document. */
export const startedBy = () =>
  (performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]).map(({ type }) => type)[0]

export const userAgent = () => navigator.userAgent

export function applySkin(skinId: string) {
  document.documentElement.dataset.skin = skinId
}

function osName() {
  if (/android|openharmony/i.test(userAgent())) return 'android'
  const iPadAsDesktop = /macintosh/i.test(userAgent()) && navigator.maxTouchPoints > 1
  return iPadAsDesktop || /iphone|ipad/i.test(userAgent()) ? 'ios' : 'other'
}

function safeArea() {
  const probe = document.body.appendChild(document.createElement('div'))
  probe.style.padding = 'var(--safe-t) 0 var(--safe-b)'
  const { paddingTop, paddingBottom } = getComputedStyle(probe)
  const insets = { statusBarHeight: parseFloat(paddingTop) || 0, bottomLift: parseFloat(paddingBottom) || 0 }
  probe.remove()
  return insets
}

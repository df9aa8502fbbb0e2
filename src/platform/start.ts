import { isDemo } from './demo'
import { frameOnly, useOwnHosts } from './frames'
import { log } from './log'
import { enterBackground, enterForeground } from './pages/background'
import { ensureStorage } from './storage'
import { systemInfo } from './system'

/** Runs before anything reads storage or asks the phone. */
export async function startPlatform(ownAddresses: string[]) {
  useOwnHosts(ownAddresses)
  if (import.meta.env.MODE === 'phone') return (await import('./shell')).startShell(ownAddresses)
  // Anyone can write a link, and whatever it frames would stand under the shop's own address.
  if (!isDemo) frameOnly(ownAddresses)
  ensureStorage()
  const viewport = document.querySelector<HTMLMetaElement>('meta[name=viewport]')
  // An iPhone zooms to a field with small text, and stays so. In Safari its users can pinch all the same.
  if (viewport && systemInfo().osName === 'ios') viewport.content += ', maximum-scale=1'
  document.addEventListener('visibilitychange', () => (document.hidden ? enterBackground() : enterForeground()))
  // Without it a mouse can't drag, and all else works.
  if (!('ontouchstart' in window)) await import('./mouse').catch(() => log('mouse did not load'))
}

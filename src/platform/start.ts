import { useOwnHosts } from './frames'
import { enterBackground, enterForeground } from './pages/background'

/** Runs before anything reads storage or asks the phone. */
export async function startPlatform(ownAddresses: string[]) {
  useOwnHosts(ownAddresses)
  if (import.meta.env.MODE === 'phone') return (await import('./shell')).startShell(ownAddresses)
  document.addEventListener('visibilitychange', () => (document.hidden ? enterBackground() : enterForeground()))
  if (!('ontouchstart' in window)) await import('./mouse')
}

export const TOAST = '[role=status] > .toast'
export const LAST_TOAST = 'last-toast'

/**
 * Runs in the browser. A toast may come and go between two looks of a slow machine, so an unseen copy of the last one
 * stays until the user's next step. One that is on screen at that step still counts.
 */
export function keepLastToast([selector, tag]: readonly [string, string]) {
  // A test's first document is a picture, which has neither toasts nor styled elements.
  if (document.contentType !== 'text/html') return
  const copy = document.createElement(tag)
  copy.setAttribute('aria-hidden', 'true')
  copy.style.cssText = 'position: fixed; top: 0; opacity: 0; pointer-events: none'

  new MutationObserver(() => {
    const text = document.querySelector(selector)?.textContent
    if (!text || (copy.isConnected && copy.textContent === text)) return
    copy.textContent = text
    document.documentElement.append(copy)
  }).observe(document, { subtree: true, childList: true, characterData: true })

  for (const step of ['pointerdown', 'click', 'keydown', 'input', 'user-step']) {
    addEventListener(step, () => document.querySelector(selector) || copy.remove(), true)
  }
}

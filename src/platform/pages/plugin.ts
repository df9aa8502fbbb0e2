/*
 * Wires the page system into a Vue app: it makes the page hooks valid component options, installs
 * the document-wide listeners and mixes a `beforeMount` into the app's components. Through that
 * mixin a component gets its `$page` by injection, a page's root component is handed to
 * `Page.load`, and the kit's popups and cells are adjusted as they mount.
 */
import { onUpdated, type ComponentPublicInstance, type Plugin } from 'vue'
import { cleanDigits } from '../digits'
import { Interrupted } from '../interrupted'
import { dropSecondHalves } from '../doubleTap'
import { makeRoomForKeyboard } from '../keyboard'
import { watchTaps } from '../taps'
import { noteControl, passFocusOn } from './focus'
import { watchGround } from './gestures'
import { noteTyping, rememberForm } from './longForms'
import { holdBackKey } from './overlays'
import { pageKey, type Page, type PageHooks } from './page'
import { closeOnEscape, keepFocusInPopup, presentPopup } from './popups'

declare module 'vue' {
  // eslint-disable-next-line @typescript-eslint/no-empty-object-type -- declaration merging
  interface ComponentCustomOptions extends PageHooks {}
  interface ComponentCustomProperties {
    $page: Page
  }
}

/**
 * An interface leaves no keys at run time, so they are listed again. A hook missing here would get
 * no merge strategy and stay a bare function, on which the `map` in `Page.emit` fails.
 */
const HOOKS: (keyof PageHooks)[] = [
  'onLoad',
  'onShow',
  'onOutdated',
  'onResume',
  'onReady',
  'onHide',
  'onUnload',
  'onPageScroll',
  'onReachBottom',
  'onPullDownRefresh',
  'onBackPress',
]

export const pagesPlugin: Plugin = (app) => {
  addEventListener('unhandledrejection', passInterruption)
  for (const hook of HOOKS) {
    // Gathers the hooks of mixins and component into one flat list, earlier ones first; the set
    // drops a function that arrives twice. So [a, b] merged with b stays [a, b].
    app.config.optionMergeStrategies[hook] = (earlier, later) => [...new Set([earlier ?? [], later ?? []].flat())]
  }
  dropSecondHalves()
  makeRoomForKeyboard()
  cleanDigits()
  watchTaps()
  watchGround()
  for (const event of ['click', 'focusin']) document.addEventListener(event, rememberForm, true)
  document.addEventListener('input', noteTyping, true)
  document.addEventListener('click', noteControl, true)
  document.addEventListener('focusout', passFocusOn)
  // In the capture phase, so that its `stopPropagation` comes before the key reaches any element
  // inside the document.
  document.addEventListener('keydown', closeOnEscape, true)
  document.addEventListener('keydown', keepFocusInPopup)
  app.mixin({
    inject: { $page: { from: pageKey, default: undefined } },
    beforeMount(this: ComponentPublicInstance) {
      // Components inside a page inject the same `$page`, so the type tells its root from them.
      // Loading here runs `onLoad` before the first render.
      if (this.$page?.component === this.$.type) this.$page.load(this)
      else if (this.$options.name === 'van-popup') {
        closeOnBackKey(this)
        presentPopup(this)
      } else if (this.$options.name === 'van-cell') tellError(this)
    },
  })
}

/** An action that nobody waits for may be interrupted too. */
function passInterruption(event: PromiseRejectionEvent) {
  if (event.reason instanceof Interrupted) event.preventDefault()
}

/** What is wrong with a field shows in its cell, and the kit leaves it unsaid. */
function tellError(cell: ComponentPublicInstance) {
  onUpdated(() => cell.$el.querySelector('.van-field__error-message')?.setAttribute('role', 'alert'), cell.$)
}

/** Every dialog, sheet and picker of the kit stands on its popup, so none has to ask for this itself. */
function closeOnBackKey(popup: ComponentPublicInstance) {
  // Without this listener the emitted event would close nothing, so such a popup does not take the
  // back key.
  if (!popup.$.vnode.props?.['onUpdate:show']) return
  const close = () => popup.$emit('update:show', false)
  popup.$watch(
    () => popup.$.props.show,
    (show, _before, onCleanup) => show && onCleanup(holdBackKey(popup.$page, close)),
    { immediate: true },
  )
}

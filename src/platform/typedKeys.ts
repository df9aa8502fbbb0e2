import { onScopeDispose } from 'vue'
import { popups } from './feedback/onScreen'
import { isTypedIn } from './viewport'

/** Reports each key that is struck while the sheet around `element` lies on top. A field keeps what is typed in it. */
export function useTypedKeys(element: () => Element | null, report: (key: string) => void) {
  function strike({ key, repeat, ctrlKey, metaKey, altKey }: KeyboardEvent) {
    if (repeat || ctrlKey || metaKey || altKey || isTypedIn(document.activeElement)) return
    if (popups.shown().pop()?.element.contains(element())) report(key)
  }
  addEventListener('keydown', strike)
  onScopeDispose(() => removeEventListener('keydown', strike))
}

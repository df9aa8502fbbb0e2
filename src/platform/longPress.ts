import { onScopeDispose } from 'vue'

const HOLD = 400
const SLOP = 8

/** Listeners for `v-on` that report a finger held still. The click that ends such a press reaches nothing. */
export function useLongPress(report: () => void) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let start = { x: 0, y: 0 }
  let held = false

  const cancel = () => clearTimeout(timer)
  onScopeDispose(cancel)

  return {
    pointerdown({ clientX: x, clientY: y }: PointerEvent) {
      cancel()
      start = { x, y }
      held = false
      timer = setTimeout(() => {
        held = true
        report()
      }, HOLD)
    },
    pointermove({ clientX: x, clientY: y }: PointerEvent) {
      if (Math.hypot(x - start.x, y - start.y) > SLOP) cancel()
    },
    pointerup: cancel,
    pointercancel: cancel,
    // Instead of the system's picture menu; this is also how a keyboard gets there.
    contextmenu(event: Event) {
      event.preventDefault()
      cancel()
      report()
    },
    clickCapture(event: Event) {
      if (held) event.stopPropagation()
      held = false
    },
  }
}

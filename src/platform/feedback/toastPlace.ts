import { reactive, watch } from 'vue'
import { feedback } from '.'
import { failedStates, popups, type Notice } from './onScreen'

function inView({ element }: Notice) {
  const { top, bottom } = element.getBoundingClientRect()
  return bottom > 0 && top < innerHeight
}

const says =
  (text: string) =>
  ({ element }: Notice) =>
    element.querySelector('.van-dialog__message')?.textContent === text

const hangs = ({ element }: Notice) => element.matches('.van-popup--top')

/** A toast covers nothing that must be read. Once it has given way, it stays so until it is gone. */
export function useToastPlace() {
  const place = reactive({ aside: false, low: false, repeats: false })
  watch(
    [() => feedback.toast, popups.shown, failedStates.shown],
    ([text, open, failed], [before]) => {
      if (!text) return
      if (text !== before) place.aside = place.low = place.repeats = false
      const seen = failed.filter(inView)
      place.low ||= open.some(hangs)
      place.aside ||= !place.low && open.length + seen.length > 0
      place.repeats ||= seen.some(({ sentence }) => sentence === text) || open.some(says(text))
    },
    { flush: 'post' },
  )
  return place
}

import { shallowReactive } from 'vue'
import type { Page } from '../pages/page'

/** Something that asks for the user's attention: an open dialog or sheet, or a failed state. */
export interface Notice {
  /** Absent for what lies over the whole app. */
  page: Page | undefined
  element: HTMLElement
  /** What a failed state says. */
  sentence?: string
}

function createRegister() {
  const notices = shallowReactive(new Set<Notice>())
  return {
    /** Returns the way to withdraw it. */
    add(notice: Notice) {
      notices.add(notice)
      return () => void notices.delete(notice)
    },
    /** Those of the page on top and of the whole app, oldest first. */
    shown: () => [...notices].filter(({ page }) => page?.isTop ?? true),
  }
}

export const popups = createRegister()
export const failedStates = createRegister()

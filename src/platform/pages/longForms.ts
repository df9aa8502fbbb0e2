import { showModal } from '../feedback'
import { textOfRecord } from '../record'
import { isFrame } from './focus'
import { currentPage, type Page } from './page'

interface LongForm {
  typed(): unknown
  /** As it was when the user first touched the page. */
  before?: string
}

const QUESTION = {
  title: '提示',
  content: '填写的内容还没有保存，确定离开吗？',
  confirmText: '离开',
  cancelText: '继续填写',
  danger: true,
}

const forms = new WeakMap<Page, LongForm>()

const typedIn = new WeakSet<EventTarget>()

const read = ({ typed }: LongForm) => textOfRecord(typed() || undefined)

/**
 * For a form that takes minutes: the user's way back asks first once `typed` has changed, and waits while a guarded
 * action is out. `typed` gives all that would be lost, and nothing while there is no form. The page's own steps,
 * as after a success, never ask.
 */
export function askBeforeLeaving(page: Page, typed: () => unknown) {
  forms.set(page, { typed })
}

/** Before a tap or a key has changed anything. */
export function rememberForm({ target }: Event) {
  // It gets the focus by itself.
  if (isFrame(target)) return
  const page = currentPage()
  const form = page && forms.get(page)
  if (form) form.before = read(form) && (form.before ?? read(form))
}

export const noteTyping = ({ target }: Event) => void (target && typedIn.add(target))

/** A checkout's remark and its like, for which the way back needs no question. */
const hasText = ({ scroller }: Page) =>
  [...(scroller?.querySelectorAll('textarea') ?? [])].some((field) => typedIn.has(field) && field.value)

function isTouched(page: Page) {
  const form = forms.get(page)
  const now = form && read(form)
  return !!form?.before && !!now && now !== form.before
}

const asking = new WeakSet<Page>()

async function ask(page: Page) {
  if (asking.has(page)) return false
  asking.add(page)
  try {
    return (await showModal(QUESTION, page)).confirm
  } finally {
    asking.delete(page)
  }
}

export const mayLeave = async (page: Page) => !isTouched(page) || (!page.actionsOut && ask(page))

/** Whether these pages may lose what is typed in them to a reload. The action that opens the next page is still out. */
export async function mayReload(pages: Page[]) {
  const top = currentPage()
  return !top || !pages.some((page) => (forms.has(page) ? isTouched(page) : hasText(page))) || ask(top)
}

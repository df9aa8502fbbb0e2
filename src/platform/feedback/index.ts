import { shallowReactive } from 'vue'
import { PageClosed } from '../interrupted'
import { currentPage, type Page } from '../pages/page'

export interface ModalOptions {
  title?: string
  content?: string
  confirmText?: string
  cancelText?: string
  showCancel?: boolean
  /** Adds a text field, whose text comes back as `content`. */
  editable?: boolean
  /** Further answers, as text buttons. The one tapped confirms, and comes back as `content`. */
  others?: string[]
  /** A tap beside the dialog counts as cancel. */
  dismissible?: boolean
  /** The confirm button is red in every skin: for what cannot be undone. */
  danger?: boolean
}

export interface ModalResult {
  confirm: boolean
  content: string
}

/** Drawn while its page is on top, and ended with it. */
interface Question<Answer> {
  page: Page | undefined
  finish(answer: Answer): void
  drop(): void
}

interface Loading {
  title: string
  mask: boolean
}

/** What `Feedback.vue` draws. */
export const feedback = shallowReactive({
  toast: '',
  loading: undefined as Loading | undefined,
  modals: [] as (Question<ModalResult> & { id: number; options: ModalOptions })[],
  sheet: undefined as (Question<number> & { names: string[] }) | undefined,
  preview: undefined as { page: Page | undefined; images: string[]; start: number } | undefined,
})

export const NO_CONNECTION = '网络开小差了，请稍后再试'
export const NOT_SHOWN = '页面出了点问题，暂时无法显示'

let toastTimer: ReturnType<typeof setTimeout> | undefined
let modalCount = 0

/** Replaces the toast on screen. Without a text, as from an answer without a `message`, it does nothing. */
export function toast(text: string | undefined, duration = 1500) {
  if (!text) return
  feedback.toast = String(text)
  clearTimeout(toastTimer)
  toastTimer = setTimeout(() => (feedback.toast = ''), duration)
}

let waits: Loading[] = []

/** Of several waits the outermost shows, and one that blocks before one that doesn't. */
function setWaits(next: Loading[]) {
  waits = next
  feedback.loading = waits.find(({ mask }) => mask) ?? waits[0]
}

export const hideLoading = () => setWaits([])

/** Shows the loading indicator while `work` runs, however it ends. */
export async function withLoading<T>(title: string, work: () => Promise<T>, { mask = true } = {}): Promise<T> {
  const own = { title, mask }
  setWaits([...waits, own])
  try {
    return await work()
  } finally {
    setWaits(waits.filter((wait) => wait !== own))
  }
}

/** `pose` puts the question on screen and `withdraw` takes it off. */
function ask<Answer>(page: Page | undefined, pose: (question: Question<Answer>) => void, withdraw: () => void) {
  return new Promise<Answer>((resolve, reject) => {
    if (page?.closed) throw new PageClosed()
    const finish = (answer: Answer) => {
      withdraw()
      resolve(answer)
    }
    const drop = () => {
      withdraw()
      reject(new PageClosed())
    }
    pose({ page, finish, drop })
  })
}

/**
 * Dialogs queue up. The back key counts as cancel. When its page closes, neither button's step runs: it rejects with
 * `PageClosed`. After a wait, name the page, since another may be on top by then.
 */
export function showModal(options: ModalOptions, page = currentPage()): Promise<ModalResult> {
  const id = ++modalCount
  return ask(
    page,
    (question) => (feedback.modals = [...feedback.modals, { ...question, id, options }]),
    () => (feedback.modals = feedback.modals.filter((modal) => modal.id !== id)),
  )
}

/** Resolves with the index of the chosen entry, or with -1 when the sheet is closed. Ends with its page too. */
export function showActionSheet(names: string[], page = currentPage()): Promise<number> {
  feedback.sheet?.finish(-1)
  return ask(
    page,
    (question) => (feedback.sheet = { ...question, names }),
    () => (feedback.sheet = undefined),
  )
}

export function previewImage(images: string[], start = 0) {
  if (images.length) feedback.preview = { page: currentPage(), images, start }
}

export function endDialogsOf(page: Page) {
  if (feedback.preview?.page?.id === page.id) feedback.preview = undefined
  for (const question of [...feedback.modals, feedback.sheet]) if (question?.page?.id === page.id) question.drop()
}

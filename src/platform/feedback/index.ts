import { shallowReactive } from 'vue'
import { unlessAbandoned } from '../abandon'

export interface ModalOptions {
  title?: string
  content?: string
  confirmText?: string
  cancelText?: string
  showCancel?: boolean
  /** Adds a text field, whose text comes back as `content`. */
  editable?: boolean
  /** A tap beside the dialog counts as cancel. */
  dismissible?: boolean
  /** The confirm button is red in every skin: for what cannot be undone. */
  danger?: boolean
}

export interface ModalResult {
  confirm: boolean
  content: string
}

interface Modal extends ModalOptions {
  id: number
  finish(result: ModalResult): void
}

/** What `Feedback.vue` draws. */
export const feedback = shallowReactive({
  toast: '',
  loading: undefined as { title: string; mask: boolean } | undefined,
  modals: [] as Modal[],
  sheet: undefined as { names: string[]; finish(index: number): void } | undefined,
})

export const NO_CONNECTION = '网络开小差了，请稍后再试'

let toastTimer: ReturnType<typeof setTimeout> | undefined
let modalCount = 0

/** Replaces the toast on screen. Without a text, as from an answer without a `message`, it does nothing. */
export function toast(text: string | undefined, duration = 1500) {
  if (!text) return
  feedback.toast = String(text)
  clearTimeout(toastTimer)
  toastTimer = setTimeout(() => (feedback.toast = ''), duration)
}

export function showLoading(title = '', { mask = true } = {}) {
  feedback.loading = { title, mask }
}

export function hideLoading() {
  feedback.loading = undefined
}

/** Shows the loading indicator while `work` runs, however it ends. */
export async function withLoading<T>(title: string, work: () => Promise<T>, { mask = true } = {}): Promise<T> {
  showLoading(title, { mask })
  const own = feedback.loading
  try {
    return await unlessAbandoned(work)
  } finally {
    if (feedback.loading === own) hideLoading()
  }
}

/** Dialogs queue up. The back key counts as cancel. */
export function showModal(options: ModalOptions): Promise<ModalResult> {
  return new Promise((resolve) => {
    const id = ++modalCount
    const finish = (result: ModalResult) => {
      feedback.modals = feedback.modals.filter((modal) => modal.id !== id)
      resolve(result)
    }
    feedback.modals = [...feedback.modals, { ...options, id, finish }]
  })
}

/** Resolves with the index of the chosen entry, or with -1 when the sheet is closed. */
export function showActionSheet(names: string[]): Promise<number> {
  feedback.sheet?.finish(-1)
  return new Promise((resolve) => {
    const finish = (index: number) => {
      feedback.sheet = undefined
      resolve(index)
    }
    feedback.sheet = { names, finish }
  })
}

import { language } from '@/language'
import { showModal } from '@/platform/feedback'

const { hint, confirm: confirmText, cancel: cancelText } = language.showModal

/** Asks a question with the usual two buttons. */
export const confirmed = async (content: string, title: string = hint) =>
  (await showModal({ title, content, confirmText, cancelText })).confirm

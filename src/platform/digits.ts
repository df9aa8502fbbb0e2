const digitsOf = (text: string) => text.replace(/^\s*\+86/, '').replace(/\D/g, '')

/**
 * A phone number that the system fills in or the user pastes reads "+86 138 0013 8000". The kit's fields for digits cut
 * a text to their length before they clean it, so it is cleaned before they see it.
 */
export function cleanDigits() {
  document.addEventListener(
    'input',
    ({ target }) => {
      if (!(target instanceof HTMLInputElement) || !target.matches('[type=tel][inputmode=numeric]')) return
      const { value, selectionStart } = target
      const digits = digitsOf(value)
      if (digits === value) return
      const caret = digitsOf(value.slice(0, selectionStart ?? undefined)).length
      target.value = digits
      if (target === document.activeElement) target.setSelectionRange(caret, caret)
    },
    true,
  )
}

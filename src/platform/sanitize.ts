import DOMPurify from 'dompurify'

/** Markup that can show text, pictures and video, and can neither run, ask for input nor restyle the app. */
export function sanitize(html: string): string {
  return DOMPurify.sanitize(html, {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'textarea', 'select', 'dialog'],
    FORBID_ATTR: ['id', 'class', 'name', 'popover'],
  })
}

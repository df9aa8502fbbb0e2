/** The entries of a text that the server joins with commas: labels, picture addresses. */
export const commaList = (text: string | null | undefined) => (text ?? '').split(',').filter(Boolean)

export const withoutTags = (html: string | null | undefined) =>
  (html ?? '').replace(/<[^>]*>/g, '').replace(/&nbsp;/g, ' ')

const FULL_WIDTH = 'width:100%;height:auto'

interface Widening {
  /** Tables take the full width too. */
  tables?: boolean
  /** The pictures' style, for a page that has a rule of its own. */
  imageStyle?: string
}

/**
 * Gives the pictures and videos of server HTML the full width, whatever size the editor wrote:
 * of two attributes with one name the first counts.
 */
export function widen(html: string | null | undefined, { tables, imageStyle = FULL_WIDTH }: Widening = {}): string {
  return (html ?? '').replace(/<(img|video|table)(?=[\s/>])/gi, (opening, name: string) => {
    const tag = name.toLowerCase()
    if (tag === 'img') return `${opening} style="${imageStyle}"`
    if (tag === 'video') return `${opening} width="100%" style="${FULL_WIDTH}"`
    return tables ? `${opening} style="width:100%"` : opening
  })
}

/** Agreement texts arrive escaped and in a mini program's tags. The result is still unclean: it is for `RichText`. */
export function agreementMarkup(content: string | null | undefined): string {
  return (content ?? '')
    .replace(/<view/g, '<p')
    .replace(/<\/view>/g, '</p>')
    .replace(/\\/g, '')
}

export const withoutTags = (html: string | null | undefined) =>
  (html ?? '').replace(/<[^>]*>/g, '').replace(/&nbsp;/g, ' ')

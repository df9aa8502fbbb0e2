/** Agreement texts arrive escaped and in a mini program's tags. The result is still unclean: it is for `RichText`. */
export function agreementMarkup(content: string | null | undefined): string {
  return (content ?? '')
    .replace(/<view/g, '<p')
    .replace(/<\/view>/g, '</p>')
    .replace(/\\/g, '')
}

import type { Numeric } from '@/api'

const SHAPES = { price: /^\d*(\.\d{0,2})?/, count: /^\d*/, change: /^\d*/ }

/** Keyboards have several, and an ordinary "-" is not always the one at hand. */
const MINUS = /[-\u2010-\u2015\u2212]/

export type FigureKind = keyof typeof SHAPES

/** What stays of a typed text. A comma never does: it would split the lists that these figures are sent in. */
export function typedFigure(text: string, kind: FigureKind) {
  const plain = text.normalize('NFKC').replace(/。/g, '.')
  const amount = (SHAPES[kind].exec(plain.replace(/[^\d.]/g, ''))?.[0] ?? '').replace(/^\./, '0.')
  if (kind !== 'change') return amount
  // Typed behind the field's 0, a minus still means to take away.
  return plain.search(MINUS) < 0 ? amount.replace(/^0+(?=\d)/, '') : `-${amount.replace(/^0+/, '')}`
}

/** The width of a column that shows the longest of them, in a field or not. */
export const roomFor = (figures: (Numeric | undefined)[]) =>
  figures.reduce<number>((most, figure = '') => Math.max(most, 7 * String(figure).length + 4), 0)

const amountOf = (figure: Numeric | null | undefined) => (figure == null || figure === '' ? undefined : Number(figure))

/** "12" is 12.00, but an empty field is no 0. */
export const sameFigure = (one: Numeric | null | undefined, other: Numeric | null | undefined) =>
  amountOf(one) === amountOf(other)

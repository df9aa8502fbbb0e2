import type { Numeric } from '@/api'

const SHAPES = { price: /^\d*(\.\d{0,2})?/, count: /^\d*/, change: /^-?\d*/ }

export type FigureKind = keyof typeof SHAPES

/** What stays of a typed text. A comma never does: it would split the lists that these figures are sent in. */
export function typedFigure(text: string, kind: FigureKind) {
  const plain = text
    .normalize('NFKC')
    .replace(/。/g, '.')
    .replace(/[^\d.-]/g, '')
  const signed = kind === 'change' ? plain.replace(/(?!^)-/g, '') : plain.replace(/-/g, '')
  return (SHAPES[kind].exec(signed)?.[0] ?? '').replace(/^\./, '0.')
}

const amountOf = (figure: Numeric | null | undefined) => (figure == null || figure === '' ? undefined : Number(figure))

/** "12" is 12.00, but an empty field is no 0. */
export const sameFigure = (one: Numeric | null | undefined, other: Numeric | null | undefined) =>
  amountOf(one) === amountOf(other)

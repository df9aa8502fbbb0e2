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

// The ids of the platform goods that a merchant has selected, in the order of selection and across all filters.
import type { PickableProduct } from '@/api/products'

const idsOf = (rows: PickableProduct[]) => rows.map(({ id }) => String(id))

export const holds = (selection: string[], { id }: PickableProduct) => selection.includes(String(id))

export const holdsAll = (selection: string[], rows: PickableProduct[]) =>
  rows.length > 0 && rows.every((row) => holds(selection, row))

export const toggled = (selection: string[], row: PickableProduct) =>
  holds(selection, row) ? selection.filter((id) => id !== String(row.id)) : [...selection, String(row.id)]

/** Turning it off also drops what is no longer listed. */
export const allToggled = (selection: string[], rows: PickableProduct[]) =>
  holdsAll(selection, rows) ? [] : [...new Set([...selection, ...idsOf(rows)])]

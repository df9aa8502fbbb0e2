// The ids of the platform goods that a merchant has selected, in the order of selection and across all filters.
import type { PickableProduct } from '@/api/products'
import { holdsAll } from '@/common/selection'

const idsOf = (rows: PickableProduct[]) => rows.map(({ id }) => String(id))

/** Turning it off also drops what is no longer listed. */
export const allToggled = (selection: string[], rows: PickableProduct[]) =>
  holdsAll(selection, rows) ? [] : [...new Set([...selection, ...idsOf(rows)])]

// The ids of the platform goods that a merchant has selected, in the order of selection and across all filters.
import type { PickableProduct } from '@/api/products'
import type { PagedList } from '@/common/pagedList'
import { holds, holdsAll } from '@/common/selection'

const idsOf = (rows: PickableProduct[]) => rows.map(({ id }) => String(id))

/** Turning it off also drops what is no longer listed. */
export const allToggled = (selection: string[], rows: PickableProduct[]) =>
  holdsAll(selection, rows) ? [] : [...new Set([...selection, ...idsOf(rows)])]

/**
 * Without what was listed `before` and has left the list since, which could be neither added nor unticked. A list that
 * goes on does not tell about what stood below its last row.
 */
export function stillListed(
  selection: string[],
  before: PickableProduct[],
  { rows, ended }: Pick<PagedList<PickableProduct>, 'rows' | 'ended'>,
) {
  const end = ended ? -1 : before.findIndex((row) => holds(rows.slice(-1), row))
  const reloaded = end < 0 ? before : before.slice(0, end)
  return selection.filter((id) => holds(rows, id) || !holds(reloaded, id))
}

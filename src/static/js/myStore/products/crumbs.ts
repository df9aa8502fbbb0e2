import type { Numeric } from '@/api'
import type { CategoryEntry } from '@/api/products'
import { language } from '@/language'

/** One without a `cid` stands for the level that is still to be chosen. */
export interface Crumb {
  cid?: Numeric
  pname: string
}

const PLACEHOLDER: Crumb = { pname: language.uploadPro.choice }

export const settled = (crumbs: Crumb[]) => crumbs.filter(({ cid }) => cid != null)

/** A list that holds the last crumb is that crumb's own level; any other lies below it. */
export function crumbsOver(crumbs: Crumb[], level: CategoryEntry[] | undefined): Crumb[] {
  const kept = settled(crumbs)
  const last = kept[kept.length - 1]
  const below = !last || level?.every(({ pname }) => pname !== last.pname)
  return below ? [...kept, PLACEHOLDER] : kept
}

export const crumbsAfter = (crumbs: Crumb[], { cid, pname }: CategoryEntry, deeper: boolean): Crumb[] => [
  ...crumbs.slice(0, -1),
  { cid, pname },
  ...(deeper ? [PLACEHOLDER] : []),
]

import type { ScopeGoods } from '@/api/storePromotions'
import { holds, holdsAll, without } from '@/common/selection'
import { commaList } from '@/common/values'

export interface GoodsChoice {
  /** The goods of the last load. */
  shown: ScopeGoods[]
  /** Ticked in the search view, over all searches. */
  ticked: ScopeGoods[]
  /** What the coupon gets. */
  selected: ScopeGoods[]
}

const find = (list: ScopeGoods[], { id }: ScopeGoods) => list.find((other) => String(other.id) === String(id))

/** "全选": exactly `all`, or nothing when they are all ticked already. */
export const allToggled = (list: ScopeGoods[], all: ScopeGoods[]) => (holdsAll(list, all) ? [] : [...all])

/** A load brings fresh records, and neither ticks nor removes anything. */
export function afterLoad({ ticked, selected }: GoodsChoice, shown: ScopeGoods[]): GoodsChoice {
  const renewed = (list: ScopeGoods[]) => list.map((goods) => find(shown, goods) ?? goods)
  return { shown, ticked: renewed(ticked), selected: renewed(selected) }
}

/** All that is ticked: first the goods of earlier searches, then the shown ones in their order. */
export const confirmed = ({ shown, ticked }: GoodsChoice) => [
  ...without(ticked, shown),
  ...shown.filter((goods) => holds(ticked, goods)),
]

export function afterRemoval(choice: GoodsChoice, gone: ScopeGoods[]): GoodsChoice {
  const selected = without(choice.selected, gone)
  return { ...choice, selected, ticked: selected }
}

/** The goods of an edited coupon. A title may hold commas, so the titles of `known` goods are taken out first. */
export function goodsOfCoupon(ids: string, titles: string, known: ScopeGoods[]): ScopeGoods[] {
  const listed = commaList(ids).map((id) => find(known, { id }) ?? { id })
  const unknown = without(listed, known)
  const others = listed.reduce(
    (text, { product_title }) => (product_title ? text.replace(`,${product_title},`, ',') : text),
    `,${titles},`,
  )
  const left = others.slice(1, -1).split(',')
  return listed.map((goods) => {
    const at = unknown.indexOf(goods)
    return at < 0
      ? goods
      : { ...goods, product_title: left.slice(at, at === unknown.length - 1 ? undefined : at + 1).join() }
  })
}

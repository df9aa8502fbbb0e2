import type { Numeric } from '@/api'
import type { GroupAttrRow, GroupAttrValue, GroupSkuBean } from '@/api/groups'
import { formatCents, toCents } from '@/common/money'

export interface Choices {
  attrList?: GroupAttrRow[] | null
  skuBeanList?: GroupSkuBean[] | null
}

/** The id of the chosen value, for each attribute row. */
export type Picks = (Numeric | undefined)[]

const holds = (sku: GroupSkuBean, row: GroupAttrRow, id: Numeric) =>
  sku.attributes?.some((each) => `${each.attributeId} ${each.attributeValId}` === `${row.id} ${id}`)

const fitting = ({ attrList, skuBeanList }: Choices, picks: Picks) =>
  (skuBeanList ?? []).filter((sku) =>
    (attrList ?? []).every((row, at) => picks[at] === undefined || holds(sku, row, picks[at])),
  )

const withPick = (picks: Picks, row: number, id?: Numeric): Picks => Object.assign([...picks], { [row]: id })

/** What the server has marked as chosen. */
export const preselected = ({ attrList }: Choices): Picks =>
  (attrList ?? []).map(({ attr }) => attr?.find(({ select, enable }) => select && enable)?.id)

/** The picks without the values that the goods no longer have: nobody could take those back. */
export const stillOffered = ({ attrList }: Choices, picks: Picks): Picks =>
  (attrList ?? []).map(({ attr }, row) => attr?.find(({ id }) => id === picks[row])?.id)

/** A value can be chosen when some SKU has it together with the other rows' values. Stock does not count. */
export const _spec = (choices: Choices, picks: Picks, row: number, { id }: GroupAttrValue) =>
  fitting(choices, withPick(picks, row, id)).length > 0

/** A second tap on a value takes it back. */
export function showState(choices: Choices, picks: Picks, row: number, value: GroupAttrValue): Picks {
  if (picks[row] === value.id) return withPick(picks, row)
  return _spec(choices, picks, row, value) ? withPick(picks, row, value.id) : picks
}

/** None while the choice is incomplete. Goods without attributes have their one SKU. */
export const chosenSku = (choices: Choices, picks: Picks) =>
  (choices.attrList ?? []).every((_row, at) => picks[at] !== undefined) ? fitting(choices, picks)[0] : undefined

export const stockOf = (sku: GroupSkuBean) => Math.max(Number(sku.count) || 0, 0)

export const groupPrice = ({ price }: GroupSkuBean, percent: Numeric | undefined) =>
  formatCents(Math.round((toCents(price) * (Number(percent) || 100)) / 100))

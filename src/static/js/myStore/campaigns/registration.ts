import type { Numeric } from '@/api'
import type { CampaignCandidate, CampaignProduct, ProductFilterQuery } from '@/api/storePromotions'
import { createPagedList } from '@/common/pagedList'
import { renewRows } from '@/common/renew'
import { post } from '@/common/req/request'
import { is } from '@/common/values'
import { language } from '@/language'
import type { Query } from '@/platform/url'
import { withOwnStore } from '../ownStore'
import { byInnerCode } from './campaigns'

declare module '@/platform/storage' {
  interface StorageKeys {
    /** The registered row to edit. */
    proObject: CampaignProduct
  }
}

export interface ChosenCandidate extends CampaignCandidate {
  checkMe: true
  act_price: number
  act_num: Numeric
}

/** `query` is that of a registration's pages. */
export const askCandidates = (query: Query, filter: ProductFilterQuery, page: number) => {
  const { type: activityType = '', platform_activities_id = '' } = query
  return withOwnStore((mch_id) =>
    post('app/platform_activities/listdetail', { activityType, platform_activities_id, mch_id, page, ...filter }, 'm'),
  ).then(byInnerCode)
}

async function candidatesNamed(query: Query, product_title = '') {
  const list = createPagedList<CampaignCandidate>({ keyOf: ({ attr_id }) => attr_id })
  await list.start({
    ask: (page) => askCandidates(query, { cid: '', brand_id: '', product_title }, page),
    rows: (data) => data.pro,
  })
  while (!list.ended && !list.loader.failure) await list.more()
  return list
}

/** These rows as they can be registered by now, or as they were where the server does not say. */
export async function renewCandidates(query: Query, rows: ChosenCandidate[]) {
  const titles = new Set(rows.map(({ name }) => name))
  const lists = await Promise.all(Array.from(titles, (title) => candidatesNamed(query, title)))
  if (lists.some(({ loader }) => loader.failure)) return rows
  const offered = lists.flatMap((list) => list.rows)
  const left = rows.flatMap((row) => offered.find(({ attr_id }) => is(attr_id, Number(row.attr_id))) ?? [])
  return renewRows(rows, left.map(withDefaults), 'attr_id')
}

const whole = (figure: Numeric | undefined) => parseInt(String(figure), 10)

/** The price goes to the server unrounded. */
export const withDefaults = (row: CampaignCandidate): ChosenCandidate => ({
  ...row,
  checkMe: true,
  act_price: 0.8 * Number(row.costprice),
  act_num: Math.max(Math.floor(Number(row.num) / 10) || 1, 1),
})

export const exceeds = (wanted: Numeric | undefined, stock: Numeric | undefined) => whole(wanted) > whole(stock)

/** The campaign's price is a share of the cost, so without one the goods would be given away. */
export const lacksCost = ({ costprice }: CampaignCandidate) => !(Number(costprice) > 0)

export const campaignEntries = (rows: ChosenCandidate[]) =>
  JSON.stringify(
    rows.map(({ attr_id, act_price, act_num, id }) => ({
      id: attr_id,
      price: act_price,
      // A field turns what it shows into a text. What is no number is the server's to refuse.
      num: Number.isNaN(whole(act_num)) ? act_num : whole(act_num),
      pid: id,
    })),
  )

/** Whether a campaign's own list holds all of these SKUs, which it names by their texts only. */
export const holdsEvery = (registered: CampaignProduct[], rows: ChosenCandidate[]) =>
  rows.every((row) => registered.some(({ group_title, names }) => group_title === row.name && names === row.attr))

export type ReviewButton = 'delete' | 'editor' | 'submit' | 'undo' | 'addInventory'

const BUTTONS: ReviewButton[][] = [['delete', 'editor', 'submit'], ['undo'], ['addInventory']]

export const reviewButtons = ({ audit_status }: CampaignProduct): ReviewButton[] =>
  BUTTONS[whole(audit_status)] ?? ['editor']

export function reviewState({ audit_status, reason }: CampaignProduct) {
  const { pendingReview, inReview, auditFailure } = language.activities_pro
  return [pendingReview, inReview][whole(audit_status)] ?? auditFailure + (reason ?? '')
}

export function additionProblem({ num, num1 }: CampaignProduct, typed: string) {
  if (!typed) return language.activities_pro.inventoryTips
  if (exceeds(whole(num) + whole(typed), num1)) return language.activities_pro.addinventoryTips
}

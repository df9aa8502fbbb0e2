import type { Numeric } from '@/api'
import type { CampaignCandidate, CampaignProduct } from '@/api/storePromotions'
import { language } from '@/language'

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

const whole = (figure: Numeric | undefined) => parseInt(String(figure), 10)

/** The price goes to the server unrounded. */
export const withDefaults = (row: CampaignCandidate): ChosenCandidate => ({
  ...row,
  checkMe: true,
  act_price: 0.8 * Number(row.costprice),
  act_num: Math.max(Math.floor(Number(row.num) / 10) || 1, 1),
})

export const exceeds = (wanted: Numeric | undefined, stock: Numeric | undefined) => whole(wanted) > whole(stock)

export const campaignEntries = (rows: ChosenCandidate[]) =>
  JSON.stringify(
    rows.map(({ attr_id, act_price, act_num, id }) => ({ id: attr_id, price: act_price, num: act_num, pid: id })),
  )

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

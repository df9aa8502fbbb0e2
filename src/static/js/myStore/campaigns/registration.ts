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

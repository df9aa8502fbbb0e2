import type { ApiEnvelope, Numeric } from '@/api'
import type { BankCard } from '@/api/wallet'
import { post } from '@/common/req/request'

/** The user's own cards, or those of the user's store. */
export async function askCards(ofStore: boolean): Promise<ApiEnvelope<BankCard[]>> {
  if (!ofStore) return post('app/user/bank_list')
  const answer = await post('app/MchBank/bankList')
  return { ...answer, data: answer.data?.list }
}

/** Cards take these in turn; a card's page is told its colour by number, from 1. */
export const cardColour = (number: number) => (number === 1 ? '#005F5F' : '#AD4E4C')

/** What is shown and handed on of a number, which the server may send whole. */
export const lastDigits = (number: Numeric | undefined) => String(number ?? '').slice(-4)

/** The dot belongs to the names of several peoples, which are longer than others. */
export const isHolderName = (text: string) => /^(?=.{2})[\u4e00-\u9fa5]{1,8}(·[\u4e00-\u9fa5]{1,8})*$/.test(text)

/** The digits that tell the issuing bank. */
export const isIssuerPrefix = (text: string) => /^[1-9]\d{5}$/.test(text)

/** A number may be pasted in groups. The masked one of a saved card goes back as it came. */
export const typedCardNumber = (text: string) => (text.includes('*') ? text : text.replace(/\s/g, ''))

/** Counts the leading digits, without zeros in front. */
export const isCardNumber = (text: string) => /^\s*0*[1-9]\d{15,20}(?!\d)/.test(text)

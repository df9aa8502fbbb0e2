// What a flash sale offers, by its state.
import type { Numeric } from '@/api'
import type { SeckillGoods } from '@/api/seckill'
import { deadlineAt, secondsLeft, type Deadline } from '@/common/countdown'
import { is } from '@/common/values'
import { language } from '@/language'

/** The values of `navType`. */
export const SALE = { ended: 0, running: 1, toCome: 2, soldOut: 3 } as const
type SaleState = (typeof SALE)[keyof typeof SALE]

/** By `secStatus`. */
const TOLD: Partial<Record<string, SaleState>> = { 2: SALE.running, 4: SALE.toCome, 5: SALE.soldOut }

/** `remainingTime` is the start of a sale to come, and the end of a running one. */
export type Sale = Pick<SeckillGoods, 'secStatus' | 'remainingTime'>

const texts = language.seckill.details

export const told = ({ secStatus }: Sale) => TOLD[String(secStatus)] ?? SALE.ended

/** What the server told last, moved on by the clock. */
export function navTypeOf(sale: Sale): SaleState {
  const state = told(sale)
  if (!sale.remainingTime || secondsLeft(deadlineAt(sale.remainingTime))) return state
  if (state === SALE.toCome) return SALE.running
  return state === SALE.running ? SALE.ended : state
}

/** As `navTypeOf`, for the clock: what has just begun keeps the label of the wait until its end is known. */
export function clockOf(sale: Sale): SaleState {
  const state = navTypeOf(sale)
  return state === SALE.running ? told(sale) : state
}

/** When the server will tell another state. */
export const turnOf = (sale: Sale): Deadline | undefined =>
  is(told(sale), SALE.running, SALE.toCome) ? deadlineAt(sale.remainingTime) : undefined

/** On a card of the list: sold-out goods count down to the sale's end too. */
export const cardClock = (sale: Sale): Sale => (told(sale) === SALE.soldOut ? { ...sale, secStatus: 2 } : sale)

/** What a page was opened with stands for the sale until that has loaded. */
export const saleOpenedAs = (navType: Numeric | undefined): Sale => ({
  secStatus: Object.keys(TOLD).find((status) => String(TOLD[status]) === String(navType)),
})

export function slotLabel(navType: SaleState) {
  const [ended, untilEnd, untilStart] = texts.Button
  return { [SALE.running]: untilEnd, [SALE.toCome]: untilStart }[Number(navType)] ?? ended
}

/** On a card of the list. */
export const CARD_BUTTONS: Record<SaleState, string> = {
  [SALE.running]: '马上抢',
  [SALE.toCome]: '待开始',
  [SALE.soldOut]: '已抢光',
  [SALE.ended]: '已结束',
}

export interface MainButton {
  label: string
  tap?: 'buy' | 'reserve'
  grey: boolean
}

export function mainButton(navType: SaleState, buyNum: Numeric | undefined, isReserve: boolean): MainButton {
  const [wanted, over] = texts.button2
  const barred = is(buyNum, -1)
  // A server may bar everybody until the sale starts.
  if (navType === SALE.toCome) return { label: barred ? texts.start : wanted, tap: 'reserve', grey: isReserve }
  const grey = barred || navType !== SALE.running
  return { label: navType === SALE.ended && !barred ? over : texts.start, tap: grey ? undefined : 'buy', grey }
}

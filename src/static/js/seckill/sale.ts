// What a flash sale offers, by its state.
import type { Numeric } from '@/api'
import type { SeckillGoods } from '@/api/seckill'
import { deadlineAt, secondsLeft } from '@/common/countdown'
import { is } from '@/common/values'
import { language } from '@/language'

/** The values of `navType`. */
export const SALE = { ended: 0, running: 1, toCome: 2, soldOut: 3 } as const

const texts = language.seckill.details

export const isToCome = ({ secStatus }: SeckillGoods) => is(secStatus, 4)

export const hasRunDown = ({ remainingTime }: SeckillGoods) => !secondsLeft(deadlineAt(remainingTime))

export function navTypeOf(goods: SeckillGoods) {
  if (isToCome(goods)) return hasRunDown(goods) ? SALE.running : SALE.toCome
  if (is(goods.secStatus, 2)) return SALE.running
  return is(goods.secStatus, 5) ? SALE.soldOut : SALE.ended
}

export interface SaleState {
  navType: Numeric | undefined
  /** The main button buys. Otherwise it reserves. */
  seckill_flag: boolean
}

export const openedAs = (navType: Numeric | undefined): SaleState => ({
  navType,
  seckill_flag: is(navType, SALE.running),
})

/** The slot's countdown ran to the sale's start, or to its end. */
export const afterCountdown = ({ navType }: SaleState): SaleState => ({
  navType: is(navType, SALE.running) ? SALE.ended : navType,
  seckill_flag: true,
})

export const afterLefttime = (): SaleState => openedAs(SALE.ended)

export const countsDown = ({ navType }: SaleState) => is(navType, SALE.running, SALE.toCome)

export function slotLabel({ navType }: SaleState) {
  const [ended, untilEnd, untilStart] = texts.Button
  return is(navType, SALE.running) ? untilEnd : is(navType, SALE.toCome) ? untilStart : ended
}

export interface MainButton {
  label: string
  tap?: 'buy' | 'reserve'
  grey: boolean
}

export function mainButton(state: SaleState, buyNum: Numeric | undefined, isReserve: boolean): MainButton {
  const { navType, seckill_flag } = state
  const barred = is(buyNum, -1)
  if (seckill_flag) {
    const grey = barred || is(navType, SALE.ended)
    return { label: texts.start, tap: grey ? undefined : 'buy', grey }
  }
  const [wanted, over] = texts.button2
  const label = barred || is(navType, SALE.soldOut) ? texts.start : is(navType, SALE.ended) ? over : wanted
  return { label, tap: 'reserve', grey: isReserve }
}

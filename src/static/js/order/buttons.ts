/*
 * Decides which buttons an order gets, in what order, and with what label and look. A list row or
 * a detail record is first flattened into one set of props, so both kinds of page go through the
 * same rules. From these props buttonsOf picks one of three layouts, keeps the codes whose rule
 * holds, and adds label and look. Nothing is stored between calls: the same props and language
 * texts give the same buttons.
 */
import type { Numeric } from '@/api'
import type { Mark, OrderDetail, OrderRecord, OrderRow, OrderStatus, OrderStoreGroup, OrderType } from '@/api/orders'
import type { PresaleTotals } from '@/api/presale'
import { is, isSet } from '@/common/values'
import { language } from '@/language'
import { partDue, type PresalePart } from '../preSale/terms'
import { costsPoints, isCrossBorder } from './codes'

/** The props of `btns`: what decides an order's buttons, and what their actions send. */
export interface ButtonOrder {
  /**
   * Codes arrive as numbers or as text, so compare them with `is`, not with `===`.
   */
  status: OrderStatus | undefined
  /** Without it the order has the buttons of a group buy. */
  isExtract: boolean | undefined
  /**
   * Only 1 means pickup. Any other value counts as delivery in the rules below.
   */
  self_lifting: Numeric | undefined
  /** Absent is not 0: without it there is no pickup code. */
  sale_type?: Numeric
  /**
   * A 1 greys the reminder to ship (`txfh`) but does not hide it.
   */
  delivery_status: Numeric | undefined
  orde_id: Numeric
  sNo: string | undefined
  otype: OrderType | undefined
  /** "order" on a detail page. */
  form?: 'order'
  isOrderDel?: Mark
  is_send?: Numeric
  proType?: Numeric
  wState?: Numeric
  declareStatus?: Numeric
  /** The first line's id, for the review. */
  idd?: Numeric
  autoGoodsBtn?: Numeric
  autoTheGoodsUser?: Numeric
  autoTheGoodsUserState?: Numeric
  goods?: OrderStoreGroup[]
  /** Of an unpaid presale, what is due. */
  part?: PresalePart
}

/**
 * Groups without a list add nothing, so callers can count or index the result without a check of
 * their own.
 */
export const linesOf = (groups: OrderStoreGroup[] | undefined) => groups?.flatMap(({ list }) => list ?? []) ?? []

/**
 * `isExtract` is computed from `otype`, not read from the record, so a record that has no `otype`
 * yet counts as an ordinary order.
 */
const commonButtons = (order: Partial<OrderRecord>) => ({
  status: order.status,
  isExtract: order.otype !== 'pt',
  self_lifting: order.self_lifting,
  delivery_status: order.delivery_status,
  otype: order.otype,
  sNo: order.sNo,
  autoGoodsBtn: order.auto_goods_btn,
  autoTheGoodsUser: order.autoTheGoodsUser,
  autoTheGoodsUserState: order.auto_the_goods_user_state,
})

/** The props that every list passes for a row. A list adds its own, such as `sale_type` and `idd`. */
export const rowButtons = (row: OrderRow & PresaleTotals): ButtonOrder => ({
  ...commonButtons(row),
  orde_id: row.id,
  is_send: row.is_send,
  isOrderDel: row.isOrderDel,
  proType: row.pro_type,
  wState: row.w_state,
  declareStatus: row.declareStatus,
  part: row.otype === 'PS' ? partDue(row) : undefined,
})

/**
 * The cross-border codes come from `omsg` here, while a list row carries them itself. Setting
 * `form` switches on the detail-only rules: `plsqsh` and `yqhy` need it, and `qrsh` then also
 * needs a `sale_type` of 0.
 */
export const detailButtons = (order: Partial<OrderDetail>, orde_id: Numeric): ButtonOrder => ({
  ...commonButtons(order),
  orde_id,
  form: 'order',
  sale_type: order.sale_type,
  proType: order.omsg?.proType,
  wState: order.omsg?.wState,
  declareStatus: order.omsg?.declareStatus,
  goods: order.list,
  idd: linesOf(order.list)[0]?.id,
})

/**
 * Each rule is judged without regard to the layout, so a true one may still stay off the screen
 * when the chosen layout lacks its code.
 */
function rulesOf(order: ButtonOrder) {
  const { status, otype = '', sale_type, wState, goods } = order
  const delivered = !is(order.self_lifting, 1)
  const onDetail = order.form === 'order'
  const crossBorder = isCrossBorder(order.proType)
  // A cross-border parcel under way counts as held in customs until `declareStatus` is 1. Until
  // then receipt can't be confirmed, and status alone does not open the tracking.
  const inCustoms = crossBorder && is(status, 2) && !is(order.declareStatus, 1)
  const traceable = delivered && is(status, 2, 3, 5) && !inCustoms && otype !== 'VI'
  // This opens the tracking on its own, for instance at status 1 when part of the order has left.
  // Cross-border orders at status 2 lose it again while `wState` is 3 or -1.
  const sent = is(order.is_send, 1) && !(crossBorder && is(status, 2) && is(wState, 3, -1))
  const cksh = crossBorder && linesOf(goods).some((line) => isSet(line.refundShowBtn))
  // A domestic order needs at least two lines to be worth a batch. A cross-border one is refunded
  // as a whole, so one line is enough, but only at status 1 with `wState` 1.
  const batchable = crossBorder ? is(status, 1) && is(wState, 1) : is(status, 1, 2) && linesOf(goods).length > 1

  return {
    ljfk: is(status, 0),
    qxdd: is(status, 0) && otype !== 'JP',
    scdd: is(status, 7) || (delivered && is(status, 5)) || isSet(order.isOrderDel),
    txfh: delivered && is(status, 1) && !(crossBorder && is(wState, 0)),
    qrsh: delivered && is(status, 2) && (!onDetail || is(sale_type, 0)) && !inCustoms,
    ckwl: traceable || sent,
    ycsh: delivered && is(order.autoGoodsBtn, 1),
    zcgm: delivered && is(status, 7) && otype !== 'MS' && !costsPoints(otype),
    zcgm_s: is(status, 7) && ['pt', 'PP'].includes(otype),
    pj: is(status, 3) && ['MS', 'IN'].includes(otype),
    cktqm: is(status, 2) && is(sale_type, 0),
    tqm: is(status, 5) && is(sale_type, 0),
    cksh,
    plsqsh: !cksh && delivered && onDetail && !is(sale_type, 2) && batchable,
    ptxq: is(status, 1),
    yqhy: delivered && is(status, 9) && onDetail,
  }
}

/**
 * Derived from the rules, so a new rule does not compile until `labelsOf` has an entry for it.
 * LAYOUTS gives no such warning.
 */
export type ButtonCode = keyof ReturnType<typeof rulesOf>

export interface OrderButton {
  code: ButtonCode
  label: string
  look: 'primary' | 'secondary' | 'greyed'
}

/**
 * The order here is the order on screen, and a code that is left out never shows in that layout.
 * An unpaid group buy therefore has no buttons, although its `ljfk` rule holds.
 */
const LAYOUTS: Record<'pickup' | 'standard' | 'group', ButtonCode[]> = {
  pickup: ['scdd', 'qxdd', 'ljfk', 'cktqm', 'tqm', 'pj'],
  standard: ['cksh', 'plsqsh', 'scdd', 'qxdd', 'ycsh', 'ckwl', 'txfh', 'ljfk', 'zcgm', 'qrsh', 'pj'],
  group: ['zcgm_s', 'ptxq', 'scdd', 'ckwl', 'txfh', 'qrsh', 'yqhy'],
}

const SECONDARY: ButtonCode[] = ['plsqsh', 'scdd', 'qxdd', 'ycsh', 'ckwl', 'ptxq']

/**
 * Labels are picked by position from the language arrays, so inserting a text there shifts them.
 */
function labelsOf({ proType }: ButtonOrder): Record<ButtonCode, string | undefined> {
  const { myorder, order } = language.order
  return {
    ljfk: order.rightText[0],
    qxdd: order.leftText[0],
    scdd: order.leftText[1],
    txfh: order.button2[3],
    qrsh: order.rightText[2],
    ckwl: order.leftText[2],
    ycsh: order.leftText[3],
    zcgm: order.rightText[4],
    zcgm_s: order.rightText[4],
    pj: language.seckill.seckill_my.button[6],
    cktqm: myorder.Extraction[1],
    tqm: myorder.Extraction[0],
    cksh: order.button[4],
    plsqsh: isCrossBorder(proType) ? order.button[0] : order.button2[0],
    ptxq: myorder.Group_details,
    yqhy: myorder.Invite_friends,
  }
}

export function buttonsOf(order: ButtonOrder): OrderButton[] {
  // The group layout is chosen first, so a group buy keeps it even with `self_lifting` 1.
  const layout = !order.isExtract ? 'group' : is(order.self_lifting, 1) ? 'pickup' : 'standard'
  const shown = rulesOf(order)
  const labels = labelsOf(order)
  // Checked before SECONDARY, since `txfh` and `ycsh` would otherwise keep their usual look after
  // use.
  const isSpent = (code: ButtonCode) =>
    (code === 'txfh' && is(order.delivery_status, 1)) || (code === 'ycsh' && is(order.autoTheGoodsUserState, 1))

  return LAYOUTS[layout]
    .filter((code) => shown[code])
    .map((code) => ({
      code,
      label: labels[code] ?? '',
      look: isSpent(code) ? 'greyed' : SECONDARY.includes(code) ? 'secondary' : 'primary',
    }))
}

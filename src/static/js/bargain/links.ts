/*
 * Opens the pages that a bargain leads to and translates its status for them. `goodsPageCode`
 * encodes a status for the goods page and `bargainPageCode` decodes it for the bargain's page, so
 * the two tables must stay inverse: status 2 goes out as 1 and comes back as 2.
 */
import type { Numeric } from '@/api'
import type { BargainRecord } from '@/api/bargains'
import { openGoods } from '@/common/goods'
import { is } from '@/common/values'
import { navigateTo } from '@/platform/pages'

// The goods page numbers a bargain's states in its own way. On the bargain's page, 0 starts a new one.
const GOODS_PAGE_CODES: Record<string, number> = { 0: 4, 1: 0, 2: 1, 3: 2 }
/**
 * 3 is the fallback of `goodsPageCode`, for status -1 or no time left, and so decodes to -1. Code
 * 4 has no entry and becomes 0.
 */
const BARGAIN_PAGE_CODES: Record<string, number> = { 0: 1, 1: 2, 2: 3, 3: -1 }

export const bargainPageCode = (code: Numeric | undefined) => BARGAIN_PAGE_CODES[String(code)] ?? 0

export const goodsPageCode = (status: BargainRecord['selfstatus'], leftTime: Numeric | undefined) =>
  (Number(leftTime) > 0 ? GOODS_PAGE_CODES[String(status)] : undefined) ?? 3

export function contBr({ goods_id: proId, attr_id, status: brStatus, order_no, bargain_id }: BargainRecord) {
  return navigateTo('/pagesA/bargain/bargainIng', { proId, attr_id, brStatus, order_no, bargain_id })
}

export function toPay({ goods_id: pid, attr_id: cid, bargain_id, order_no }: BargainRecord) {
  // The product is a list of objects with one field each, not a single object, and the quantity is
  // fixed at 1.
  const product = JSON.stringify([{ pid }, { cid }, { num: 1 }, { bargain: true }, { bargain_id }, { order_no }])
  return navigateTo('/pagesA/bargain/bargainDetailsr', { product, bargain: true, bargain_id, order_no })
}

export const go_order = ({ sNo_id }: BargainRecord) =>
  navigateTo('/pagesE/order/order', { order_id: sNo_id, showPay: true })

export function goGoods(row: BargainRecord) {
  const { goods_id = '', status, attr_id, order_no, leftTime, bargain_id, isbegin, hasorder, sNo_id } = row
  // When a condition fails this is `false`, which spreads into no fields at all.
  const order = Number(leftTime) > 0 && is(status, 2) && is(hasorder, 1) && { hasorder, sNo_id }
  const brStatus = goodsPageCode(status, leftTime)
  return openGoods(goods_id, { bargain: true, brStatus, attr_id, order_no, leftTime, bargain_id, isbegin, ...order })
}

/** From a bargain's page, the goods page is about the viewer's own bargain. */
export function goOwnGoods(row: BargainRecord) {
  const { goods_id = '', attr_id, selforder_no: order_no, leftTime, bargain_id, sNo_id } = row
  // `??` keeps an own status of 0, which `||` would replace with the row's.
  const status = row.selfstatus ?? row.status
  const brStatus = is(status, -1) ? -1 : goodsPageCode(status, leftTime)
  const order = { ...(is(row.selfhasorder, 1) && { hasorder: 1 }), sNo_id }
  return openGoods(goods_id, { bargain: true, isbegin: 1, brStatus, attr_id, order_no, leftTime, bargain_id, ...order })
}

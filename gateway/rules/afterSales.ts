// An after-sale's way, a function for each step of the buyer and of the store.
import type { Cents, Order, OrderLine, PicturePath, Shop, User } from '../records'
import { KIND, PROGRESS, type AfterSale, type Kind, type Progress } from '../records/afterSales'
import { STATUS } from '../records/orders'
import { byId, nextId, refuse, sum } from '../handlers'
import { now } from './clock'
import { addShipment, isCrossBorder, moveOnIfShipped, payStores } from './fulfilment'
import { moveMoney, movePoints } from './ledgers'
import { buyerOf, freightOf, keptLines, lineTotal, restock } from './orders'
import { shareOut } from './pricing'

/**
 * The steps after which something is still to come. A request at one of them blocks another for
 * the same line; the remaining steps are final.
 */
const OPEN: Progress[] = [PROGRESS.applied, PROGRESS.approved, PROGRESS.sentBack, PROGRESS.replaced]

/**
 * False without a record, so the result of `afterSaleOf` can be passed in directly.
 */
export const isOpen = (record?: AfterSale) => !!record && OPEN.includes(record.progress)

/** The line's latest request. */
export const afterSaleOf = (shop: Shop, line: Pick<OrderLine, 'id'>) =>
  shop.afterSales.filter(({ lineId }) => lineId === line.id).pop()

/**
 * Refuses if the order or the line is gone, so callers need not check for `undefined`.
 */
export function subjectOf(shop: Shop, { orderId, lineId }: AfterSale) {
  const order = byId(shop.orders, orderId) ?? refuse('订单不存在')
  return { order, line: byId(order.lines, lineId) ?? refuse('订单不存在') }
}

/** Newest first. */
export const afterSalesOf = (shop: Shop, user: User) =>
  shop.afterSales
    .filter(({ orderId }) => byId(shop.orders, orderId)?.userId === user.id)
    .sort((a, b) => b.appliedAt - a.appliedAt || b.id - a.id)

/**
 * Receipt counts as well, for lines that carry no `shippedAt` of their own.
 */
export const hasLeftStore = (order: Order, line: OrderLine) => !!(line.shippedAt || order.receivedAt)

/** The kinds that may be asked for now. */
export function openKinds(shop: Shop, order: Order, line: OrderLine): Kind[] {
  const underWay = order.status === STATUS.toShip || order.status === STATUS.toReceive
  // A refund of 0 also sets `refunded`, hence the comparison with `undefined`: a line is refunded
  // once at most, even if the buyer kept it.
  if (!(underWay || order.receivedAt) || line.refunded !== undefined || isOpen(afterSaleOf(shop, line))) return []
  // With no consignee, or with the goods still in the store, there is nothing to send back.
  if (!order.consignee || !hasLeftStore(order, line)) return [KIND.refundOnly]
  return [KIND.refundOnly, KIND.returnAndRefund, ...(order.receivedAt ? [KIND.exchange] : [])]
}

/** What the line has cost, with its share of the freight while it is still in the store. */
export function refundable(order: Order, line: OrderLine): Cents {
  // Takes in the store's shipped and refunded lines too, so that a line's share of the freight
  // does not grow when others drop out.
  const ofStore = order.lines.filter(({ storeId }) => storeId === line.storeId)
  const part = order.parts.find(({ storeId }) => storeId === line.storeId)
  const shares = shareOut(
    part ? freightOf(part) : 0,
    ofStore.map(({ quantity }) => quantity),
  )
  // With a line total of 9000 and a freight share of 500 this gives 9500 before shipping and 9000
  // after.
  return lineTotal(line) + (hasLeftStore(order, line) ? 0 : (shares[ofStore.indexOf(line)] ?? 0))
}

export interface Application {
  kind: Kind
  reason: string
  /** For all the lines together; the most when absent. */
  amount?: Cents
  pictures?: PicturePath[]
}

/**
 * Changes nothing, so it can also be called ahead of an application. The order of the checks
 * decides which message the buyer sees.
 */
export function checkApplication(
  shop: Shop,
  order: Order,
  lines: OrderLine[],
  { kind, reason, amount = 0 }: Application,
) {
  // `openKinds` is empty for these lines too; asking first gives the more exact message.
  if (lines.some((line) => isOpen(afterSaleOf(shop, line)))) refuse('该商品已在售后中，请勿重复申请')
  if (lines.some((line) => !openKinds(shop, order, line).includes(kind))) refuse('该商品当前不能申请此类售后')
  // A line left out matters only if it could still be applied for. One that is already refunded
  // does not block the rest.
  if (isCrossBorder(order) && order.lines.some((line) => !lines.includes(line) && openKinds(shop, order, line).length))
    refuse('跨境商品不可单独申请')
  if (!reason.trim() || reason.length > 200) refuse('请填写200字以内的申请原因')
  // Written as a negated range so that `NaN` is refused as well. An absent amount is checked as 0
  // and passes.
  if (!(amount >= 0 && amount <= sum(lines, (line) => refundable(order, line)))) refuse('请填写正确的退款金额')
}

export function applyForAfterSale(shop: Shop, order: Order, lines: OrderLine[], application: Application): AfterSale[] {
  checkApplication(shop, order, lines, application)
  const { kind, reason, amount, pictures = [] } = application
  const most = lines.map((line) => refundable(order, line))
  // A given amount is spread over the lines by the most that each could get. An exchange records 0
  // whatever its share.
  const shares = amount === undefined ? most : shareOut(amount, most)
  // The first record's `id` names the application: if 12 is next, three lines get 12, 13 and 14,
  // each with `applicationId` 12.
  const applicationId = nextId(shop.afterSales)
  const records = lines.map((line, at) => ({
    id: applicationId + at,
    applicationId,
    orderId: order.id,
    lineId: line.id,
    kind,
    progress: PROGRESS.applied,
    reason,
    pictures,
    appliedAt: now(shop),
    amount: kind === KIND.exchange ? 0 : (shares[at] ?? 0),
  }))
  // They go to the end because `afterSaleOf` takes a line's last record.
  shop.afterSales.push(...records)
  return records
}

/** The requests that stand and fall with this one: cross-border goods are applied for as a whole. */
export const togetherWith = (shop: Shop, record: AfterSale) =>
  isCrossBorder(subjectOf(shop, record).order)
    ? shop.afterSales.filter(({ applicationId }) => applicationId === record.applicationId)
    : [record]

/**
 * Guards each step before anything is changed, so a repeated click or an outdated page cannot run
 * a step twice.
 */
function expectAt(record: AfterSale, progress: Progress[], kinds: Kind[] = Object.values(KIND)) {
  if (!progress.includes(record.progress) || !kinds.includes(record.kind)) refuse('售后状态已变化，请刷新后重试')
}

export function withdrawAfterSale(shop: Shop, record: AfterSale) {
  expectAt(record, [PROGRESS.applied])
  // For cross-border goods the whole application goes, except records that the store has already
  // decided on.
  const withdrawn = togetherWith(shop, record).filter(({ progress }) => progress === PROGRESS.applied)
  // The records are removed, not marked, so an earlier refused request of the line becomes its
  // latest again.
  shop.afterSales = shop.afterSales.filter((each) => !withdrawn.includes(each))
}

export function sendBack(shop: Shop, record: AfterSale, parcel: Omit<NonNullable<AfterSale['sentBack']>, 'at'>) {
  // No check of the kind is needed: only returns and exchanges can get to `approved`.
  expectAt(record, [PROGRESS.approved])
  record.progress = PROGRESS.sentBack
  record.sentBack = { ...parcel, at: now(shop) }
}

export function receiveReplacement(record: AfterSale) {
  expectAt(record, [PROGRESS.replaced])
  record.progress = PROGRESS.complete
}

/**
 * For the store's decisions only. The buyer's own steps set `progress` directly and leave
 * `reviewedAt` alone.
 */
function decide(shop: Shop, record: AfterSale, progress: Progress) {
  record.progress = progress
  record.reviewedAt = now(shop)
}

/** The store lets the buyer send the goods back. */
export function approveAfterSale(shop: Shop, record: AfterSale) {
  // A plain refund has no approval step; it goes from `applied` straight to paid or refused.
  expectAt(record, [PROGRESS.applied], [KIND.returnAndRefund, KIND.exchange])
  decide(shop, record, PROGRESS.approved)
}

/**
 * For a refusal of the application itself, before any goods have come back.
 */
const REFUSED = {
  [KIND.returnAndRefund]: PROGRESS.returnRefused,
  [KIND.refundOnly]: PROGRESS.refundRefused,
  [KIND.exchange]: PROGRESS.exchangeRefused,
}

export function refuseAfterSale(shop: Shop, record: AfterSale, reason: string) {
  // The store can refuse twice: the application, and later the goods that arrived.
  expectAt(record, [PROGRESS.applied, PROGRESS.sentBack])
  if (!reason.trim()) refuse('请输入拒绝原因')
  record.refusal = reason
  // `sentBack` tells the two refusals apart, and is set only once a parcel is on its way.
  decide(shop, record, record.sentBack ? PROGRESS.goodsRefused : REFUSED[record.kind])
}

export function shipReplacement(shop: Shop, record: AfterSale, waybill: { company: string; number: string }) {
  expectAt(record, [PROGRESS.sentBack], [KIND.exchange])
  const { order, line } = subjectOf(shop, record)
  // The mark tells this shipment from the line's first one, as both name the same line.
  addShipment(order, [line], now(shop), { by: 'waybill', ...waybill }).replacement = true
  record.replacement = { ...waybill, at: now(shop) }
  decide(shop, record, PROGRESS.replaced)
}

/** Pays the buyer's wallet. Who gets a part of the price back keeps the goods; an order with nothing left in it is closed. */
export function refundAfterSale(shop: Shop, record: AfterSale, amount = record.amount) {
  const returned = record.kind === KIND.returnAndRefund
  // The store may pay as soon as it has approved, without waiting for the parcel.
  if (returned) expectAt(record, [PROGRESS.approved, PROGRESS.sentBack])
  else expectAt(record, [PROGRESS.applied], [KIND.refundOnly])
  const { order, line } = subjectOf(shop, record)
  if (order.closedAt) refuse('订单已关闭')
  // The limit is what was asked for, which may be less than the line would allow.
  if (!(amount >= 0 && amount <= record.amount)) refuse('请填写正确的退款金额')

  // Must be worked out before the line is marked. With 9500 refundable, 3000 leaves the goods with
  // the buyer and 9500 takes the line out. A return takes it out at any amount.
  const keeps = !returned && amount < refundable(order, line)
  const buyer = buyerOf(shop, order)
  const store = byId(shop.stores, line.storeId)
  moveMoney(shop, buyer, amount, 'refund', order.sNo)
  // Points are held per piece, and come back only when the line leaves the order.
  if (!keeps) movePoints(shop, buyer, line.points * line.quantity, '售后退回')
  // The store was paid on receipt, without the tax. The mall bears what its balance no longer covers.
  if (store && order.receivedAt)
    moveMoney(shop, store, -Math.min(amount, lineTotal(line) - line.tax, store.balance), 'refund', order.sNo)
  // Goods refunded without a return after they were shipped stay with the buyer, so their stock
  // does not rise.
  if (returned || (!keeps && !hasLeftStore(order, line))) restock(shop, line)
  // Has to come before `keptLines` and `payStores` below, which depend on what the line now says.
  Object.assign(line, { refunded: amount, keeps } satisfies Partial<OrderLine>)
  decide(shop, record, returned ? PROGRESS.refundedAfterReturn : PROGRESS.refunded)

  // The refunded line may have been the last one not yet shipped, so the rest of the order may now
  // move on.
  if (keptLines(order).length) return moveOnIfShipped(shop, order)
  // No receipt will follow to pay the stores, so what is left is paid now: a return refunded with
  // 500 leaves its store the total less 500. After receipt they have been paid already.
  if (!order.receivedAt) payStores(shop, order)
  Object.assign(order, { status: STATUS.closed, closedAt: now(shop) })
}

import type { Shop } from '../records'
import { KIND, PROGRESS, type AfterSale, type Kind, type Progress } from '../records/afterSales'
import { STATUS, type Order, type OrderLine } from '../records/orders'
import { DAY, HOUR } from '../rules/clock'
import { addShipment } from '../rules/fulfilment'
import { keptLines, lineTotal } from '../rules/orders'
import { seedOrder, type OrderSeed } from './seedOrder'

/** Takes no stock and no money, like `seedOrder`. */
export function seedAfterSale(
  shop: Shop,
  order: Order,
  line: OrderLine,
  request: Pick<AfterSale, 'kind' | 'progress' | 'reason'> & Partial<AfterSale>,
): AfterSale {
  const id = shop.afterSales.length + 1
  const appliedAt = (order.receivedAt ?? order.createdAt) + (order.lines.indexOf(line) + 1) * HOUR
  const amount = request.kind === KIND.exchange ? 0 : lineTotal(line)
  const record = {
    id,
    applicationId: id,
    orderId: order.id,
    lineId: line.id,
    pictures: [],
    amount,
    appliedAt,
    ...request,
  }
  const reached = (...steps: Progress[]) => steps.includes(record.progress)
  const parcel = (days: number) => ({
    company: '远行快递',
    number: `YX6620480${days}${id}`,
    at: appliedAt + days * DAY,
  })

  if (!reached(PROGRESS.applied)) record.reviewedAt = appliedAt + 3 * HOUR
  if (reached(3, 4, 5, 11, 12)) record.sentBack = { ...parcel(1), name: '林知行', tel: '13800138000' }
  if (reached(PROGRESS.refundedAfterReturn, PROGRESS.refunded)) line.refunded = record.amount
  if (reached(PROGRESS.replaced, PROGRESS.complete)) {
    const { at, ...waybill } = (record.replacement = parcel(3))
    addShipment(order, [line], at, { by: 'waybill', ...waybill }).replacement = true
  }
  shop.afterSales.push(record)
  return record
}

type Row = [skuId: number, kind: Kind, progress: Progress, reason: string, refusal?: string]

// prettier-ignore
const ORDERS: [stage: OrderSeed['stage'], days: number, lines: Row[]][] = [
  ['paid', 16, [[2601, 2, 0, '拍重了，麻烦退款。']]],
  ['received', 17, [[301, 1, 1, '壶嘴有一处磕碰。']]],
  ['received', 18, [[1001, 3, 1, '左耳偶尔没有声音。'], [1801, 3, 11, '收到时外壳有裂纹。']]],
  ['received', 19, [[3901, 1, 3, '尺寸比想象中小。'], [4101, 1, 2, '不太喜欢这个颜色。', '商品已使用，不支持无理由退货']]],
  ['received', 22, [[3001, 2, 9, '坏了好几个果。'], [3101, 2, 8, '到得太晚了。', '物流在承诺时间内送达']]],
  ['received', 25, [[901, 1, 4, '和家里的不配套。']]],
  ['received', 28, [[2901, 3, 5, '有一道划痕。', '寄回的商品缺少配件'], [3601, 3, 10, '想换一个款式。', '其他款式暂时缺货']]],
  ['received', 32, [[4801, 3, 12, '发错了规格。']]],
  ['paid', 33, [[2701, 2, 9, '活动取消，不需要了。']]],
  ['paid', 34, [[5001, 2, 0, '收件人信息填错了。']]],
]

export function seedAfterSales(shop: Shop) {
  for (const [stage, days, rows] of ORDERS) {
    const order = seedOrder(shop, { userId: 1, stage, age: days * DAY, items: rows.map(([skuId]) => skuId) })
    for (const [skuId, kind, progress, reason, refusal] of rows) {
      const line = order.lines.find((each) => each.skuId === skuId)
      if (!line) continue
      const pictures = stage === 'received' ? [line.picture] : []
      seedAfterSale(shop, order, line, { kind, progress, reason, refusal, pictures })
    }
    if (!keptLines(order).length) Object.assign(order, { status: STATUS.closed, closedAt: order.createdAt + 5 * DAY })
  }
}

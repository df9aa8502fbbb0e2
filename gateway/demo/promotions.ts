/*
 * Lists the spend-and-save offer and the themed activities of the demo.
 */
import type { Activity, Reduction } from '../records/promotions'
import { pic, yuan } from '../records/values'

/**
 * The name repeats the threshold and amount as text, so all three must change together. The gift
 * is a sku id, while activities list goods ids.
 */
export const createReductions = (): Reduction[] => [
  { id: 1, name: '满800减50 赠帆布袋', storeIds: [1, 2, 5], threshold: yuan(800), amount: yuan(50), giftSkuId: 4501 },
]

export const createActivities = (): Activity[] => [
  { id: 1, name: '企业团购', picture: pic('activity-group'), goodsIds: [5, 6, 30, 15, 19, 42, 45, 4] },
  { id: 2, name: '办公焕新', picture: pic('activity-office'), goodsIds: [9, 16, 12, 38, 33, 35] },
  { id: 3, name: '数码周', picture: pic('activity-digital'), goodsIds: [10, 11, 38, 39, 40] },
  { id: 4, name: '佳节送礼', picture: pic('activity-gifts'), goodsIds: [13, 14, 22, 3, 28, 47] },
]

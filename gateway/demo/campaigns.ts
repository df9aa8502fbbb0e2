import type { Shop } from '../records'
import { costOf, REVIEW } from '../records/campaigns'
import { pic } from '../records/values'
import { findSku } from '../rules/carts'
import { DAY, now, startOfDay } from '../rules/clock'

// type, name, picture, the day on which it starts, and the days between which stores register
const CAMPAIGNS = [
  ['pt', '新春年货拼团节', 'activity-gifts', 20, -3, 12],
  ['ms', '会员日整点秒杀', 'activity-digital', 15, -5, 10],
  ['ms', '开工季办公秒杀', 'activity-office', 14, -2, 9],
  ['pt', '春茶上新拼团', 'news-tea', 18, -4, 11],
  ['pt', '企业福利团购周', 'activity-group', 45, 25, 40],
  ['ms', '周末好物秒杀', 'activity-digital', 4, -12, -1],
  ['pt', '产地直供拼团季', 'activity-group', -2, -20, -5],
  ['ms', '每日限时秒杀', 'activity-office', -3, -20, -6],
  ['pt', '秋茶品鉴拼团', 'news-tea', -40, -60, -45],
  ['ms', '周年庆秒杀', 'activity-office', -50, -70, -55],
  ['pt', '中秋礼盒拼团', 'activity-gifts', -90, -110, -95],
  ['ms', '夏日清凉秒杀', 'activity-digital', -150, -170, -155],
] as const

// campaign, SKU, review
const ENTRIES = [
  [2, 201, 'approved'],
  [2, 2201, 'draft'],
  [2, 2301, 'pending'],
  [2, 2401, 'rejected'],
  [4, 2402, 'approved'],
  [7, 2301, 'approved'],
  [8, 2401, 'approved'],
  [9, 2201, 'approved'],
  [12, 2401, 'approved'],
] as const

export function seedCampaigns(shop: Shop) {
  const days = (from: number, to: number) => {
    const today = startOfDay(now(shop))
    return { from: today + from * DAY, to: today + to * DAY - 1000 }
  }
  shop.campaigns = CAMPAIGNS.map(([type, name, picture, start, opens, closes], at) => ({
    id: at + 1,
    type,
    name,
    picture: pic(picture),
    period: days(start, start + 10),
    registration: days(opens, closes),
  }))
  shop.campaignEntries = ENTRIES.map(([campaignId, skuId, review], at) => ({
    id: at + 1,
    campaignId,
    storeId: 1,
    skuId,
    price: Math.round(costOf(findSku(shop, skuId).sku) * 0.8),
    stock: 10,
    review: REVIEW[review],
    reason: review === 'rejected' ? '活动库存过少，请不少于20件' : undefined,
  }))
}

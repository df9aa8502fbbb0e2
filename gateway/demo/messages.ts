/*
 * Fills the inbox of user 1 from a fixed table of texts, listed newest first. A text's place in
 * the table decides its id, its age and whether it has been read.
 */
import type { Shop } from '../records'
import { figure, paragraphs, pic } from '../records/values'
import { DAY, HOUR, now } from '../rules/clock'

const UNREAD = 3

// prettier-ignore
const TEXTS: [title: string, text: string, picture?: string][] = [
  ['您的订单已发货', '云桥器物已把您的商品交给快递，可以在“我的订单”中查看物流。'],
  ['企业团购周开始了', '本周内，会员企业采购米面粮油与员工福利可享团购价。', 'activity-group'],
  ['自提商品已备好', '请在营业时间内到青岚茶业西湖店，出示提取码领取。'],
  ['您有优惠券即将过期', '卡包里有优惠券本周到期，别忘了使用。'],
  ['跨境商品清关成功', '您购买的跨境商品已完成清关，正在发往收货地址。'],
  ['办公焕新：台灯、座椅与文具', '新一季办公好物已经上架，支持开具企业发票。', 'activity-office'],
  ['订单已关闭', '您有一笔订单超时未付款，已自动关闭。'],
  ['拼团未成功，款项已退回', '很遗憾，拼团人数不足，款项已退回您的钱包。'],
  ['账号安全提醒', '平台不会以任何理由索要您的支付密码或验证码。'],
  ['系统维护通知', '本周日凌晨2点至4点进行系统维护，期间可能无法下单。'],
  ['佳节送礼指南', '茶礼、酒礼与定制文具，可分别寄到客户手中。', 'activity-gifts'],
  ['积分到账', '签到积分已到账，可在积分商城兑换好礼。'],
  ['欢迎加入', '在这里可以向会员企业采购，也可以开一家自己的店。'],
]

/**
 * Replaces the whole message list instead of adding to it. With 13 texts the first gets id 13, was
 * sent an hour ago and is unread; the second was sent a day and two hours ago; the last gets id 1.
 * A text inserted at the top therefore shifts the age and read state of those below it.
 */
export function seedMessages(shop: Shop) {
  shop.messages = TEXTS.map(([title, text, picture], at) => ({
    id: TEXTS.length - at,
    userId: 1,
    title,
    content: paragraphs(text) + (picture ? figure(pic(picture)) : ''),
    sentAt: now(shop) - at * DAY - (at + 1) * HOUR,
    read: at >= UNREAD,
  }))
}

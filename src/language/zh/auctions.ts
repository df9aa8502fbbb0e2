export const bidding = {
  title: '竞拍',
  header: ['正在热拍', '即将开拍'],
  show_content: [
    '尊敬的会员,你已在该活动中上交了押金',
    '尊敬的会员，你已经竞拍到了该商品请前去付款',
    '尊敬的会员，你已生成待付款订单请前去支付',
  ],
  noPro: '暂时还没有新的竞拍商品哦~',
} as const

export const bidding_detailed = {
  nopro: '暂时还没有相关的竞拍产品哦',
  canBuy: '可以去看看有那些想买的',
  steps: ['交保证金', '出价竞拍', '竞拍成功', '支付货款'],
} as const

export const bidding_record = {
  title: '出价记录',
  user: '用户',
  state: '状态',
  time: '时间',
  bidPrice: '竞拍价',
  noRecord: '暂时还没有相关的竞拍记录哦',
} as const

export const bidding_address = { add: '添加新地址', ok: '确认' } as const

export const bidding_rule = {
  title: '竞拍规则',
} as const

export const bidding_my = {
  title: '我的竞拍',
  jujieshu: '距结束',
  continueAuction: '继续竞拍',
  myOrder: '我的订单',
  noOrderText: '您暂时还没有相关的订单哦',
  goHome: '去逛逛',
} as const

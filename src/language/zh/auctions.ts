export const bidding = {
  title: '竞拍',
  header: ['正在热拍', '即将开拍'],
  show_content: [
    '尊敬的会员,你已在该活动中上交了押金',
    '尊敬的会员，你已经竞拍到了该商品请前去付款',
    '尊敬的会员，你已生成待付款订单请前去支付',
  ],
  none: '暂时还没有新的竞拍商品哦~',
} as const

export const bidding_detailed = {
  none: '暂时还没有相关的竞拍产品哦',
  lookAround: '可以去看看有那些想买的',
  steps: ['交保证金', '出价竞拍', '竞拍成功', '支付货款'],
} as const

export const bidding_record = {
  title: '出价记录',
  columns: ['用户', '状态', '时间', '竞拍价'],
  none: '暂时还没有相关的竞拍记录哦',
} as const

export const bidding_address = { add: '添加新地址', isDefault: '默认', ok: '确认' } as const

/**
 * Chinese texts for the points shop, its orders and the score page. `Tips` is an array in two
 * groups but an object with the key 6 in `integral_order`, so index 0 yields nothing there.
 */
export const integral = {
  integral_detail: {
    market_value: '市场价',
    Redeem_now: '立即兑换',
    Tips: ['该活动已结束！'],
  },
  integral_order: {
    Commodity_amount: '商品金额',
    Total_points: '积分总额',
    points: '积分',
    total: '合计：',
    Confirm_exchange: '确认兑换',
    Tips: {
      6: '交易异常',
    },
  },
  integral: {
    title: '积分商城',
    my_integral: '我的积分',
    Usage_rules: '积分规则',
    Tips: ['暂无积分商品'],
  },
} as const

export const myScore = {
  instructions: '使用说明',
  availableIntegral: '当前可用积分',
  signIn: '签到领积分',
  allDetail: '全部明细',
  gainDetail: '获取明细',
  useDetail: '使用明细',
  rulesTitle: '使用规则',
} as const

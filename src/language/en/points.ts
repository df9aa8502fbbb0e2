export const integral = {
  integral_detail: {
    market_value: 'Market price',
    Redeem_now: 'Redeem now',
    Tips: ['This offer is over!'],
  },
  integral_order: {
    Commodity_amount: 'Goods',
    Total_points: 'Points',
    points: 'points',
    total: 'Total: ',
    Confirm_exchange: 'Redeem',
    Tips: {
      6: 'Something went wrong',
    },
  },
  integral: {
    title: 'Points mall',
    my_integral: 'My points',
    Usage_rules: 'Rules',
    Tips: ['No goods for points yet'],
  },
} as const

export const myScore = {
  instructions: 'How it works',
  availableIntegral: 'Available points',
  signIn: 'Sign in for points',
  allDetail: 'All',
  gainDetail: 'Gained',
  useDetail: 'Used',
  rulesTitle: 'Rules',
} as const

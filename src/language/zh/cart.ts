export const skus = {
  kucun: '库存',
  num: '数量',
  confirm: '确认',
  maxNum: '数量已经达到上限了哦！',
  stockTips: '库存不足，请选择其它!',
} as const

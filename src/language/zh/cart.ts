export const skus = {
  kucun: '库存',
  num: '数量',
  confirm: '确认',
  chooseTips: '请先选择商品规格',
  maxNum: '数量已经达到上限了哦！',
  minNum: '数量已经减少到最低了哦！',
  stockTips: '库存不足，请选择其它!',
} as const

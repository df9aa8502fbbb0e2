export const collection = {
  commodity_Tips: '您还没有收藏的商品哦！',
  shop_Tips: '您还没有收藏的商户哦！',
  isDel: '已删除',
} as const

export const chooseArea = {
  search_placeholder: '请输入城市名称',
  current_location: '当前位置',
  Switch: '切换区县',
} as const

export const proList = {
  title1: '新品上市',
  title2: '好物优选',
  shelf: '已下架',
} as const

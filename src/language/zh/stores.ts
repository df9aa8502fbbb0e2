/**
 * Chinese texts for the list of recommended shops and for a shop's home page. Units such as “人收藏”
 * and “件” follow a number.
 */
export const mchList = {
  title: '优选店铺',
  Closed: '已打烊',
  sale: '在售商品',
  Sold: '已售',
  store: '进店',
  collectors: '收藏人数',
  nodata: '暂时还没有该类商品哦~',
} as const

export const store = {
  title: '店铺主页',
  Closed: '已打烊',
  sale: '在售商品',
  Sold: '已售',
  people: '人收藏',
  piece: '件',
  Store_information: '查看门店信息',
  receive: '领取',
  changeTab: ['推荐', '普通商品', '商品分类', '预售商品'],
  toUse: '去使用',
} as const

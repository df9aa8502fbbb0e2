import type { Advertisement } from '../records/advertisements'
import { figure, paragraphs, pic } from '../records/values'

const HOME = 'TVN_GGWWZ_001'

const SHOWROOM = 'TVN_GGWWZ_005'

export const createAdvertisements = (): Advertisement[] => [
  { id: 1, position: HOME, title: '会员见面礼', image: pic('ad-welcome'), opens: { route: '/pagesA/shop/coupon' } },
  {
    id: 2,
    position: HOME,
    title: '秋日品茶会',
    image: pic('ad-tea'),
    opens: {
      article:
        paragraphs('青岚茶业把今年的秋茶带到了商会，邀请各位会员来坐一坐。') +
        figure(pic('news-tea')) +
        paragraphs('每周五下午两点，同禾大厦8层茶室。制茶师现场冲泡，无需报名。'),
    },
  },
  {
    id: 3,
    position: SHOWROOM,
    title: '定制好礼',
    image: pic('ad-custom'),
    opens: { route: '/pagesE/goods/goodsDetailed?pro_id=1' },
  },
]

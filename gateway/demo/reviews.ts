/*
 * Creates the reviews of the demo and ties one of them to an order. Most goods get single reviews
 * from a table, while goods 8 gets 36 generated ones, enough to fill a long list. Ids run on from
 * the first set to the second. seedOwnReview looks its review up in the shop, so the reviews must
 * be in place before it runs.
 */
import type { Shop } from '../records'
import type { Review } from '../records/reviews'
import { pic } from '../records/values'
import { dateTime, DAY } from '../rules/clock'
import { seedOrder } from './seedOrder'

type Row = [skuId: number, userId: number, stars: number, content: string, rest?: { picture?: string; reply?: string }]

/**
 * Newest first, since the place in the table sets the date: row 0 is 28 September at 14:10, row 15
 * is 13 September at 14:55. The minutes grow by 3 per row and would pass 59 at an eighteenth row.
 */
const ROWS: Row[] = [
  [102, 1, 5, '给客户定制了六十只，刻字很清晰，包装也体面。下次年会继续订。', { picture: 'thermos-close' }],
  [104, 4, 5, '白色很耐看，放在包里一滴不漏。', { picture: 'thermos-white' }],
  [107, 5, 3, '保温没得说，就是装满以后有点沉。', { reply: '谢谢您的意见，通勤可以试试350ml的。' }],
  [109, 6, 2, '快递慢了两天，外盒压了一个角。', { reply: '很抱歉，已为您补寄新的礼盒。' }],
  [201, 7, 5, '泡到第六道还有甜味，办公室待客就用它了。'],
  [202, 4, 4, '烟香比想象中淡，很顺口。'],
  [301, 7, 5, '壶盖严实，断水干净，做工对得起价钱。', { picture: 'teapot-close' }],
  [401, 6, 5, '很稠，花香明显，给家里又买了两瓶。'],
  [502, 5, 5, '当员工福利发的，好几位同事来问链接。'],
  [601, 4, 5, '炒菜油烟小，凉拌也香。'],
  [701, 5, 4, '烘焙日期是发货前一天，做拿铁很合适。'],
  [802, 6, 5, '每只的釉色都略有不同，很喜欢。', { picture: 'mug-blue' }],
  [1001, 7, 4, '降噪不错，一周充一次电。'],
  [1601, 1, 5, '会议室换了十二把，师傅上门半天装完。'],
  [3002, 6, 5, '个头匀称，一箱没有一个坏果。', { picture: 'oranges' }],
  [4203, 5, 5, '团建订了四十件，尺码标准，洗后不缩水。'],
]

const singleReviews = (): Review[] =>
  ROWS.map(([skuId, userId, stars, content, { picture, reply } = {}], index) => ({
    id: index + 1,
    goodsId: Math.floor(skuId / 100),
    skuId,
    userId,
    stars,
    content,
    pictures: picture ? [pic(picture)] : [],
    createdAt: `2024-09-${28 - index} 14:${10 + index * 3}:00`,
    ...(reply && { reply }),
  }))

const MUG_VERDICTS: [stars: number, content: string][] = [
  [5, '釉色温润，拿在手里很有分量。'],
  [3, '颜色比图片深一些，其他还好。'],
  [2, '杯口有一点不平，喝水时能感觉到。'],
  [4, '当会议伴手礼很体面，希望多几个颜色。'],
  [3, '容量够用，把手对大手来说偏小。'],
  [1, '到货时碎了一只，补发又等了一周。'],
]

/**
 * Matched by position to the first three mug reviews, so the shop's reply about the uneven rim
 * lands on the two-star complaint about it. Reordering the verdicts would separate them.
 */
const MUG_SPECIALS: Partial<Review>[] = [
  {
    addOn: {
      content: '用了两个月，天天进洗碗机也没有掉色。',
      pictures: [pic('mug-close')],
      createdAt: '2024-10-30 09:12:00',
    },
  },
  { anonymous: true },
  {
    reply:
      '很抱歉给您带来不好的体验。每只杯子都是手工拉坯，杯口会有细微起伏；如果影响使用，请在订单里申请换货，我们会挑一只新的寄给您，来回运费都由本店承担。',
  },
]

/**
 * Repeats the six verdicts six times, one review a day backwards from 31 August 2024, which keeps
 * them all older than the single reviews.
 */
const mugReviews = (firstId: number): Review[] =>
  Array.from({ length: 6 })
    .flatMap(() => MUG_VERDICTS)
    .map(([stars, content], at) => {
      // Two reviews in five have pictures: the first shows three, the second two, the sixth one.
      // The special fields are cloned so that shops do not share the nested follow-up; past the
      // third review the clone is undefined and spreads to nothing.
      return {
        id: firstId + at,
        goodsId: 8,
        skuId: 801 + (at % 2),
        userId: 4 + (at % 4),
        stars,
        content,
        pictures: at % 5 < 2 ? ['mug', 'mug-blue', 'mug-close'].slice(at % 3).map(pic) : [],
        createdAt: dateTime(Date.UTC(2024, 7, 31, 4) - at * DAY),
        ...structuredClone(MUG_SPECIALS[at]),
      }
    })

/** Newest first. */
export const createReviews = (): Review[] => [...singleReviews(), ...mugReviews(ROWS.length + 1)]

/** The order behind one review of `demo`, who may add to it. */
export function seedOwnReview(shop: Shop) {
  const [line] = seedOrder(shop, { userId: 1, stage: 'received', age: 45 * DAY, items: [1601] }).lines
  // Sku 1601 must keep its row by user 1 in the table above, or nothing matches and the review
  // stays without a lineId.
  const review = shop.reviews.find(({ skuId, userId }) => skuId === line?.skuId && userId === 1)
  if (review) review.lineId = line?.id
}

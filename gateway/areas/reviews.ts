/*
 * Lists a product's reviews with counts per filter, and takes new reviews, their pictures and
 * later add-ons. A submission goes through reviewedLine, which finds an order line of the caller
 * in the wanted state: 1 for a first review, 2 for an add-on. The text of a first review is stored
 * at once and its pictures follow one by one under the id returned, whereas an add-on is written
 * together with its pictures. Reading goes from reviewsOf through pageView to reviewView.
 */
import type { ProductReview } from '@/api/reviews'
import type { PicturePath, Review, Shop } from '../records'
import { byId, nextId, ok, pageOf, refuse, signedIn, type Area, type Context, type Wire } from '../handlers'
import { keepUpload } from '../pictures'
import { dateTime, now } from '../rules/clock'
import { ownLines } from '../rules/orders'
import { authorView, reviewOf, reviewState } from '../rules/reviews'
import { collectSeries } from '../rules/series'
import { sizeOf } from '../rules/views'

const MOST_PICTURES = 9

/** By their codes: all, good, medium, bad, with pictures. */
const FILTERS: ((review: Review) => unknown)[] = [
  () => true,
  ({ stars }) => stars > 3,
  ({ stars }) => stars === 3,
  ({ stars }) => stars < 3,
  ({ pictures, addOn }) => pictures.length || addOn?.pictures.length,
]

/**
 * Without a type the filter is 0, which takes all. A code outside FILTERS matches nothing, so the
 * list is empty rather than an error.
 */
const reviewsOf = (shop: Shop, pid?: string, type: string | number = 0) =>
  shop.reviews.filter((review) => review.goodsId === Number(pid) && FILTERS[Number(type)]?.(review))

const images = (pictures: PicturePath[] = []) => pictures.map((url) => ({ url }))

function reviewView(shop: Shop, review: Review): ProductReview {
  // The goods or the SKU may no longer be found; the review is then shown without its attributes.
  const sku = byId(byId(shop.goods, review.goodsId)?.skus ?? [], review.skuId)
  return {
    id: review.id,
    ...authorView(shop, review),
    anonymous: review.anonymous ? 1 : 0,
    CommentType: review.stars,
    add_time: review.createdAt,
    attribute_str: sku ? sizeOf(sku) : '',
    content: review.content,
    images: images(review.pictures),
    replyAdmin: review.reply ?? '',
    review: review.addOn?.content ?? '',
    review_time: review.addOn?.createdAt ?? null,
    review_images: images(review.addOn?.pictures),
  }
}

/**
 * Pages count from 1 here. The first answer asks for page 1, and load_getcomment adds one to the
 * page it is sent, so a request with page 1 brings the second.
 */
const pageView = (shop: Shop, found: Review[], page: number) =>
  pageOf(found, String(page)).map((review) => reviewView(shop, review))

/** The line that a submission is about, in the order of the line that it names. */
function reviewedLine(fields: Wire<'app/product/add_comment'>, context: Context, state: 1 | 2) {
  const { order } = ownLines(context, fields.order_details_id)
  const { comment = '', goodsId, attributeId } = fields
  // The limit applies to the text as sent, spaces included: 200 characters pass and 201 do not.
  if (!comment.trim() || comment.length > 200) refuse('请填写200字以内的评价')
  // An order can hold several lines with the same goods and SKU. The first one in the wanted state
  // is taken, so repeated submissions work through them in turn.
  const named = order.lines.filter((line) => line.goodsId === Number(goodsId) && line.skuId === Number(attributeId))
  const line = named.find((each) => reviewState(context.shop, order, each) === state)
  return { line: line ?? refuse('该商品当前不能评价'), content: comment, createdAt: dateTime(now(context.shop)) }
}

export const reviews = {
  'app/product/getcomment': ({ pid, type }, { shop }) => {
    const count = (code: number) => reviewsOf(shop, pid, code).length
    return ok({
      comments_total: count(0),
      comments_hao: count(1),
      comments_zhong: count(2),
      comments_cha: count(3),
      comments_image: count(4),
      data: pageView(shop, reviewsOf(shop, pid, type), 1),
    })
  },

  'app/product/load_getcomment': ({ pid, type, page }, { shop }) =>
    ok(pageView(shop, reviewsOf(shop, pid, type), Number(page) + 1)),

  'app/product/comment': ({ order_details_id, num, type }, context) => {
    const { order, lines } = ownLines(context, order_details_id)
    // With num 'all' the whole order is considered, otherwise just the lines that the id stands
    // for. Type '1' asks for lines awaiting an add-on, any other for those awaiting a first
    // review.
    const awaiting = (num === 'all' ? order.lines : lines).filter(
      (line) => reviewState(context.shop, order, line) === (type === '1' ? 2 : 1),
    )
    return ok({
      commentList: awaiting.map(({ id, goodsId, skuId, size, picture, title }) => ({
        id,
        commodityId: goodsId,
        sid: skuId,
        size,
        commodityIcon: picture,
        product_title: title,
      })),
    })
  },

  'app/product/add_comment': (fields, context) => {
    // What remains beside the line is the content and its time, spread as they are into the
    // record.
    const { line, ...text } = reviewedLine(fields, context, 1)
    if (!/^[1-5]$/.test(fields.start ?? '')) refuse('请为商品评分')
    const id = nextId(context.shop.reviews)
    // New reviews go to the front, and pageView keeps that order.
    context.shop.reviews.unshift({
      id,
      goodsId: line.goodsId,
      skuId: line.skuId,
      lineId: line.id,
      userId: signedIn(context).id,
      ...text,
      stars: Number(fields.start),
      anonymous: fields.anonymous === '1',
      pictures: [],
    })
    return ok({ cid: id })
  },

  'app/product/img_comment': async ({ cid, upload_num }, context) => {
    const user = signedIn(context)
    const review = byId(context.shop.reviews, cid)
    const position = Number(upload_num)
    // A review that does not exist fails this comparison too, so it gets the same answer as
    // someone else's.
    if (review?.userId !== user.id) refuse('评价不存在')
    // Positions count from 0 and may replace a picture or add the next one, but leave no gap. With
    // two pictures, 0 to 2 are accepted and 3 is refused.
    if (!/^\d+$/.test(upload_num ?? '') || position > review.pictures.length) refuse('图片顺序有误，请重新提交')
    if (position >= MOST_PICTURES) refuse(`最多上传${MOST_PICTURES}张图片`)
    // The upload is kept after the checks have passed, so a refused request stores no picture.
    review.pictures[position] = await keepUpload(context)
    return ok()
  },

  'app/product/t_comment': async (fields, context) => {
    const { line, ...text } = reviewedLine(fields, context, 2)
    // Without a file the add-on has no pictures. With one, the line's id keys the series, and as
    // long as collectSeries gives back nothing the request succeeds without writing the add-on.
    const pictures = context.file ? await collectSeries(context, `review ${line.id}`, fields, MOST_PICTURES) : []
    const review = reviewOf(context.shop, line)
    if (review && pictures) review.addOn = { ...text, pictures }
    return ok()
  },
} satisfies Area

import type { Numeric } from '@/api'
import type { ProductReview, ReviewLine, ReviewSubmission } from '@/api/reviews'
import { deadlineAt, hasPassed } from '@/common/countdown'
import { tellLostConnection } from '@/common/guard'
import { EARLIER_FILED } from '@/common/irrevocably'
import { post } from '@/common/req/request'
import { uploadSeries } from '@/common/uploadSeries'
import { assign, is, listOf } from '@/common/values'

export const MOST_PICTURES = 9

const JUST_NOW = 30 * 60_000

/** What the buyer has written about one line, and how much of it the server has. */
export interface Draft {
  line: ReviewLine
  text: string
  starnum: number
  src: string[]
  /** As it was sent last. */
  anonymous?: Shared['anonymous']
  /** The server has the text and the stars; of a first review, under `cid`. */
  accepted: boolean
  /** The server takes none any more: the line was reviewed on another phone, or is on its way back. */
  closed: boolean
  /** What was sent, and got no answer. */
  inDoubt?: Partial<Pick<Draft, 'text' | 'starnum' | 'src' | 'anonymous'>>
  /** What the buyer must know in the place of a plain success. */
  note: string
  cid: Numeric
  /** So many of the pictures have arrived. */
  uploaded: number
}

/** What is the same for every line. */
export type Shared = Pick<ReviewSubmission, 'order_details_id' | 'anonymous' | 'num'>

export const draftOf = (line: ReviewLine): Draft => ({
  line,
  text: '',
  starnum: 0,
  src: [],
  accepted: false,
  closed: false,
  note: '',
  cid: '',
  uploaded: 0,
})

/** Whether nothing is left to send. */
export const isSent = ({ accepted, closed, src, uploaded }: Draft) => closed || (accepted && uploaded >= src.length)

/** Of a draft that has been sent. */
export const isRefused = ({ accepted, inDoubt }: Draft) => !accepted && !inDoubt

/** Takes the lines that await a review. One that no longer does keeps its draft, for the buyer to read. */
export function renewDrafts(drafts: Draft[], awaiting: ReviewLine[]) {
  for (const draft of drafts) draft.closed = isRefused(draft) && !awaiting.some(({ id }) => id === draft.line.id)
  return drafts.length ? drafts : awaiting.map(draftOf)
}

const submissionOf = ({ line, text, starnum }: Draft, shared: Shared): ReviewSubmission => ({
  comment: text,
  start: starnum,
  goodsId: line.commodityId ?? '',
  attributeId: line.sid ?? '',
  ...shared,
})

/** Waits for all, whatever becomes of each, so that nothing is still on its way when the buyer may try again. */
async function settle<T>(work: Promise<T>[]) {
  await Promise.allSettled(work)
  return Promise.all(work)
}

/** Whether the server still waits for it. Nothing when it does not say. */
async function isAwaited({ line, inDoubt }: Draft, { order_details_id, num = '' }: Shared, type?: 1) {
  if (!inDoubt) return true
  const { code, data } = await post('app/product/comment', { order_details_id, num, type })
  return code === 200 ? listOf(data?.commentList).some(({ id }) => id === line.id) : undefined
}

/** The server takes no second review of a line, so what is there replaces what was typed since. */
function restore(draft: Draft, kept = draft.inDoubt) {
  const sent = { ...draft, ...kept }
  if (JSON.stringify(sent) === JSON.stringify(draft)) return
  assign(draft, { ...sent, note: EARLIER_FILED })
}

/** Others write "很好" too, and the own review may not be public yet: a stranger's must not get the pictures. */
const isOwn = ({ text, starnum }: Draft, { content, CommentType, add_time }: ProductReview) =>
  content?.trim() === text.trim() && is(CommentType, starnum) && !hasPassed(deadlineAt(add_time) + JUST_NOW)

/** For a text that has arrived after all. Its pictures need its number, which the product's reviews tell too. */
async function takeUp(draft: Draft) {
  const { line, src } = draft
  restore(draft)
  if (src.length) {
    const { code, data } = await post('app/product/getcomment', { pid: line.commodityId ?? '', type: 0, page: 1 })
    if (code !== 200) return
    draft.cid = listOf(data?.data).find((review) => isOwn(draft, review))?.id ?? ''
    if (!draft.cid) {
      draft.src = []
      draft.note = '评价已提交，图片可在追加评价中补充'
    }
  }
  draft.accepted = true
}

async function sendText(draft: Draft, shared: Shared) {
  const awaited = await isAwaited(draft, shared)
  if (awaited === false) return takeUp(draft)
  if (!awaited) return
  const { text, starnum, anonymous } = draft
  draft.inDoubt = { text, starnum, anonymous }
  const { code, data } = await post('app/product/add_comment', submissionOf(draft, shared))
  draft.inDoubt = undefined
  if (code === 200) assign(draft, { accepted: true, cid: data?.cid ?? '' })
}

const sendPictures = (draft: Draft) =>
  uploadSeries(
    'app/product/img_comment',
    draft.src,
    { cid: draft.cid },
    { from: draft.uploaded, accepted: (count) => (draft.uploaded = count) },
  )

/** Sends what the server does not have yet: the texts in order, each line's pictures while the next line goes. */
export async function sendReviews(drafts: Draft[], shared: Shared) {
  const uploads = []
  try {
    for (const draft of drafts) {
      if (draft.closed) continue
      const { accepted, anonymous } = draft
      draft.anonymous = shared.anonymous
      if (accepted) restore(draft, { anonymous })
      else await sendText(draft, shared).catch(tellLostConnection)
      if (draft.accepted) uploads.push(sendPictures(draft).catch(tellLostConnection))
    }
  } finally {
    await Promise.allSettled(uploads)
  }
  return Promise.all(uploads)
}

/** An add-on review exists only once its last picture has arrived, so a broken series starts again. */
async function sendAddOn(draft: Draft, shared: Shared) {
  const awaited = await isAwaited(draft, shared, 1)
  if (awaited === undefined) return undefined
  if (awaited) draft.inDoubt = { text: draft.text, src: [...draft.src] }
  else restore(draft)
  const answer = awaited ? await postAddOn(draft, shared) : { code: 200 }
  draft.inDoubt = undefined
  if (answer?.code === 200) assign(draft, { accepted: true, uploaded: draft.src.length })
  return answer
}

function postAddOn(draft: Draft, { num, ...shared }: Shared) {
  const fields = submissionOf(draft, shared)
  return draft.src.length
    ? uploadSeries('app/product/t_comment', draft.src, fields)
    : post('app/product/t_comment', { ...fields, num, type: '1' })
}

export const sendAddOns = (drafts: Draft[], shared: Shared) =>
  settle(drafts.filter((draft) => !isSent(draft)).map((draft) => sendAddOn(draft, shared).catch(tellLostConnection)))

import type { Numeric } from '@/api'
import type { ReviewLine, ReviewSubmission } from '@/api/reviews'
import { tellLostConnection } from '@/common/guard'
import { post } from '@/common/req/request'
import { uploadSeries } from '@/common/uploadSeries'

export const MOST_PICTURES = 9

/** What the buyer has written about one line, and how much of it the server has. */
export interface Draft {
  line: ReviewLine
  text: string
  starnum: number
  src: string[]
  /** The server has the text and the stars; of a first review, under `cid`. */
  accepted: boolean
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
  cid: '',
  uploaded: 0,
})

export const isSent = ({ accepted, src, uploaded }: Draft) => accepted && uploaded >= src.length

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

async function sendText(draft: Draft, shared: Shared) {
  const { code, data } = await post('app/product/add_comment', submissionOf(draft, shared))
  if (code === 200) Object.assign(draft, { accepted: true, cid: data?.cid ?? '' })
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
      if (!draft.accepted) await sendText(draft, shared).catch(tellLostConnection)
      if (draft.accepted) uploads.push(sendPictures(draft).catch(tellLostConnection))
    }
  } finally {
    await Promise.allSettled(uploads)
  }
  return Promise.all(uploads)
}

/** An add-on review exists only once its last picture has arrived, so a broken series starts again. */
async function sendAddOn(draft: Draft, { num, ...shared }: Shared) {
  const fields = submissionOf(draft, shared)
  const answer = draft.src.length
    ? await uploadSeries('app/product/t_comment', draft.src, fields)
    : await post('app/product/t_comment', { ...fields, num, type: '1' })
  if (answer?.code === 200) Object.assign(draft, { accepted: true, uploaded: draft.src.length })
  return answer
}

export const sendAddOns = (drafts: Draft[], shared: Shared) =>
  settle(drafts.filter(({ accepted }) => !accepted).map((draft) => sendAddOn(draft, shared).catch(tellLostConnection)))

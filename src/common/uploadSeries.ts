import type { Answer, Fields, Operation, SeriesFields } from '@/api'
import { toast } from '@/platform/feedback'
import { UPLOAD_FAILED, uploadDirect } from './req/request'
import { sessionToken } from './session'

type SeriesOperation = { [K in Operation]: keyof SeriesFields extends keyof Fields<K> ? K : never }[Operation]

interface Progress {
  /** The position at which an earlier series broke off. */
  from?: number
  accepted?(count: number): void
}

/**
 * Sends a form once for each picture, in order, each after the answer to the one before. A refusal is told and ends
 * the series. Resolves with the last answer, so code 200 means that all were accepted.
 */
export async function uploadSeries<K extends SeriesOperation>(
  operation: K,
  paths: string[],
  fields: Fields<K>,
  { from = 0, accepted }: Progress = {},
): Promise<Answer<K> | undefined> {
  const all = [...paths]
  let answer: Answer<SeriesOperation> | undefined
  for (const [upload_num, path] of [...all.entries()].slice(from)) {
    const form = { ...fields, access_id: sessionToken(), upload_z_num: all.length, upload_num }
    answer = await uploadDirect<SeriesOperation>(operation, { path, part: 'file' }, form)
    if (answer.code !== 200) {
      toast(answer.message || UPLOAD_FAILED)
      break
    }
    accepted?.(upload_num + 1)
  }
  return answer as Answer<K> | undefined
}

import type { ApiEnvelope } from '@/api'
import { irrevocably } from '@/common/irrevocably'
import type { Page } from '@/platform/pages'

/**
 * Files something once: should the answer get lost, `isFiled` looks among the user's own records, and what is there
 * counts as a success. It resolves with nothing when the server does not say.
 */
export async function fileOnce<T>(
  page: Page,
  call: () => Promise<ApiEnvelope<T>>,
  isFiled: () => Promise<boolean | undefined>,
): Promise<ApiEnvelope<T> | undefined | null> {
  let filed: boolean | undefined
  const answer = await irrevocably(page, call, async () => {
    filed = await isFiled()
    return filed !== undefined
  })
  return filed ? { code: 200 } : answer
}

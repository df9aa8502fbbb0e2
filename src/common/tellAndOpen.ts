import { toast } from '@/platform/feedback'
import { askBeforeLeaving, type Page } from '@/platform/pages'

const AGAIN_AFTER = 3000

/**
 * Tells how an action has ended, and after `ms` opens the page that has the rest. The line may be lost by now, and with it
 * that page's code: until it opens, this one stays busy, repeats the news and tries again.
 */
export async function tellAndOpen(
  page: Page,
  news: string | undefined,
  ms: number,
  open: () => unknown,
  toldFor = ms,
): Promise<void> {
  let opened: unknown
  if (toldFor) toast(news, toldFor)
  await page.conclude(ms, async () => (opened = await open()))
  if (opened !== false) return
  // What was typed has been sent: the way back is free meanwhile.
  askBeforeLeaving(page, () => undefined)
  await tellAndOpen(page, news, AGAIN_AFTER, open)
}

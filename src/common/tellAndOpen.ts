import { toast } from '@/platform/feedback'
import { askBeforeLeaving, type Page } from '@/platform/pages'

const AGAIN_AFTER = 3000

/**
 * Tells how an action has ended, and after `ms` opens the page that has the rest. The line may be lost by now, and with it
 * that page's code: until it opens, this one stays busy, repeats the news and tries again.
 */
export async function tellAndOpen(page: Page, news: string, ms: number, open: () => unknown): Promise<void> {
  // Nothing is left to lose: the way back is free meanwhile.
  askBeforeLeaving(page, () => undefined)
  let opened: unknown
  if (ms) toast(news, ms)
  await page.conclude(ms, async () => (opened = await open()))
  if (opened === false) await tellAndOpen(page, news, AGAIN_AFTER, open)
}

import type { MarketingEntry } from '@/api/home'
import { formatDate, getTimeDiff } from '@/common/dates'
import type { Page } from '@/platform/pages'

const TICKER = 'marketing'

/** Today's moment at which the timed activity begins or ends, if the entries name one. */
export function nextTurn(entries: MarketingEntry[]): string | undefined {
  const timed = entries.find(({ activity_type, plug_type }) => Number(activity_type) === 1 && Number(plug_type) === 8)
  const slot = timed?.list?.current_time?.[0]
  const time = Number(slot?.type) === 2 ? slot?.starttime : slot?.endtime
  return time ? `${formatDate(new Date()).fmt1} ${time}` : undefined
}

/** Returns the way to set the moment at which `reload` runs. Each moment reloads once, however often it is set. */
export function createCountDown(page: Page, reload: () => unknown) {
  const passed = new Set<string>()
  return (moment: string) => {
    const check = () => {
      if (!(getTimeDiff(moment).days < 0)) return
      page.stop(TICKER)
      if (passed.has(moment) || page.closed) return
      passed.add(moment)
      reload()
    }
    page.every(TICKER, 1000, check)
    check()
  }
}

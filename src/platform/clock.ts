let ahead = 0

/** The time by the server's clock. The phone's own counts until an answer contradicts it. */
export const serverNow = () => Date.now() + ahead

/** An answer's `Date` names the second in which it was written, some time after its request was sent. */
export function noteServerTime(date: string | null | undefined, sentAt: number) {
  const second = Date.parse(date ?? '')
  if (Number.isNaN(second)) return
  ahead = Math.min(Math.max(ahead, second - Date.now()), second + 1000 - sentAt)
}

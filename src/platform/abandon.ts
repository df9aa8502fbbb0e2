// A call that meets an expired sign-in never settles, so that nothing behind it runs.
// This is how the busy flags, spinners and refresh indicators that wait for it get to know.

export class Abandoned extends Error {}

/** What a call resolves with inside `abandonable` to stay unsettled for its caller. */
export const NEVER = Symbol('never')

interface Waiter {
  openCalls: number
  lostOne: boolean
  giveUp(): void
}

const waiters = new Set<Waiter>()

/** Settles like `work`, or rejects with `Abandoned` once `work` is left waiting for a call that will never settle. */
export function unlessAbandoned<T>(work: () => T | Promise<T>): Promise<T> {
  const waiter: Waiter = { openCalls: 0, lostOne: false, giveUp() {} }
  waiters.add(waiter)
  return new Promise<T>((resolve, reject) => {
    waiter.giveUp = () => reject(new Abandoned())
    Promise.resolve(work()).then(resolve, reject)
  }).finally(() => waiters.delete(waiter))
}

/** Marks a call that is out. Every request and payment sheet passes through here. */
export function abandonable<T>(call: Promise<T | typeof NEVER>): Promise<T> {
  // Any work under way may be this call's owner. None gives up while a call that could be its own is still out:
  // a stranger's expiry must not free the flag of a payment.
  const owners = [...waiters]
  for (const owner of owners) owner.openCalls++

  const close = (lost: boolean) => {
    for (const owner of owners) {
      owner.openCalls--
      owner.lostOne ||= lost
      if (owner.lostOne) setTimeout(() => owner.openCalls === 0 && owner.giveUp())
    }
  }

  return new Promise((resolve, reject) => {
    call.then(
      (result) => {
        close(result === NEVER)
        if (result !== NEVER) resolve(result)
      },
      (error) => {
        close(false)
        reject(error)
      },
    )
  })
}

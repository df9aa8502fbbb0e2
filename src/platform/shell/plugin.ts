import { App } from '@capacitor/app'
import { Capacitor } from '@capacitor/core'
import { PhoneError, type PhoneFailure } from '../phone'

export const isIos = () => Capacitor.getPlatform() === 'ios'

const TEXTS: Record<PhoneFailure, string> = {
  cancelled: '已取消',
  denied: '没有获得权限，请在系统设置中开启',
  unavailable: '此设备暂时无法使用该功能',
  failed: '操作失败，请稍后再试',
}

/** Pages show the message, so the plugins' own English goes no further than `code`. */
export const failure = (reason: PhoneFailure, code?: string) => new PhoneError(reason, TEXTS[reason], code)

/** How a plugin says each reason, in its code or, where it gives none, in its message. */
export type Signs = Partial<Record<PhoneFailure, RegExp>>

/** Runs plugin calls and turns whatever goes wrong into a `PhoneError`. */
export async function attempt<T>(work: () => Promise<T>, signs: Signs = {}): Promise<T> {
  try {
    return await work()
  } catch (error) {
    if (error instanceof PhoneError) throw error
    const { code, message }: { code?: string; message?: string } = Object(error)
    const said = code || message || ''
    if (code === 'UNIMPLEMENTED' || code === 'UNAVAILABLE') throw failure('unavailable', code)
    const reason = (['cancelled', 'denied', 'unavailable'] as const).find((reason) => signs[reason]?.test(said))
    throw failure(reason ?? 'failed', said)
  }
}

const GRACE = 3000

/**
 * Another app answers only when it is left by its own buttons. For whoever comes back another way, `unanswered`
 * decides, so that no page waits for ever.
 */
export async function inOtherApp<T>(call: () => Promise<T>, unanswered: () => T): Promise<T> {
  let timer: ReturnType<typeof setTimeout> | undefined
  let giveUp = () => {}
  const givenUp = new Promise<void>((resolve) => (giveUp = resolve))
  const stopTimer = () => clearTimeout(timer)
  const listeners = await Promise.all([
    App.addListener('pause', stopTimer),
    App.addListener('resume', () => (timer = setTimeout(giveUp, GRACE))),
  ])
  try {
    return await Promise.race([call(), givenUp.then(unanswered)])
  } finally {
    stopTimer()
    for (const listener of listeners) void listener.remove()
  }
}

export const endIn = (reason: PhoneFailure) => (): never => {
  throw failure(reason, 'no answer')
}

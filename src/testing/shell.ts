// Import this before anything of the shell.
import { vi } from 'vitest'
import { installBridge, nativeSide, type Handlers } from './bridge'

installBridge()

export function fakeShell(handlers: Handlers = {}, platform: 'android' | 'ios' = 'android') {
  const native = nativeSide(handlers)
  vi.stubGlobal('nativeCall', native.call)
  if (platform === 'ios') {
    vi.stubGlobal('androidBridge', undefined)
    vi.stubGlobal('webkit', { messageHandlers: { bridge: {} } })
  }
  return native
}

/** A handler that rejects as a plugin does. */
export const refusal = (message: string, code?: string) => () => {
  throw Object.assign(new Error(message), { code })
}

export const silence = () => new Promise(() => {})

import { log } from './log'

/** Every key with the type of its value. An area adds its own by declaration merging, beside the code that owns them. */
export interface StorageKeys {
  language: 'en'
}

export type StorageBackend = Pick<Storage, 'getItem' | 'setItem' | 'removeItem' | 'clear'>

let shellBackend: StorageBackend | undefined
const backend = () => shellBackend ?? localStorage

export function useStorageBackend(next: StorageBackend) {
  shellBackend = next
}

export const storage = {
  /** An absent or unreadable key reads as the empty text. */
  get<K extends keyof StorageKeys>(key: K): StorageKeys[K] | '' {
    try {
      return JSON.parse(backend().getItem(key) ?? '""') ?? ''
    } catch {
      return ''
    }
  },

  /** Writing an absent value removes the key, so that nothing stale stays in its place. */
  set<K extends keyof StorageKeys>(key: K, value: StorageKeys[K] | undefined) {
    if (value == null) return storage.remove(key)
    try {
      backend().setItem(key, JSON.stringify(value))
    } catch {
      log('storage refused', key)
    }
  },

  remove(...keys: (keyof StorageKeys)[]) {
    for (const key of keys) backend().removeItem(key)
  },

  clear({ keep = [] }: { keep?: (keyof StorageKeys)[] } = {}) {
    const kept = keep.map((key) => [key, backend().getItem(key)] as const)
    backend().clear()
    for (const [key, text] of kept) if (text !== null) backend().setItem(key, text)
  },
}

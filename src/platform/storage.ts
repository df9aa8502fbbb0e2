import { log } from './log'

/** Every key with the type of its value. An area adds its own by declaration merging, beside the code that owns them. */
export interface StorageKeys {
  language: 'en'
}

export type StorageBackend = Pick<Storage, 'getItem' | 'setItem' | 'removeItem' | 'clear'>

/**
 * What pages leave for each other, such as a form for its pickers. A browser shares its storage among all tabs, and one
 * tab's product would be saved with the variants and prices of another's.
 */
export const OF_TAB: readonly (keyof StorageKeys)[] = [
  'upload_attr_group',
  'upload_attr_arr',
  'upload_chooseAttr',
  'upload_addAttrStr',
  'upload_addAttrObj',
  'upload_attrDataList',
  'checkProList',
  'checkProListId',
  'checkProListText',
  'chooseClass',
  'chooseClassText',
  'proObject',
  'freight_data',
  'freight_sheng',
  'freight_rules',
  'chooseAddress',
  'shop_address_id',
  'order_list',
  'level',
  'payRes',
  'edit_flag',
  'edit_grade',
  'tui_id',
  'knownAs',
]

let shellBackend: StorageBackend | undefined
const backend = (key?: keyof StorageKeys) =>
  shellBackend ?? (key && OF_TAB.includes(key) ? sessionStorage : localStorage)

export function useStorageBackend(next: StorageBackend) {
  shellBackend = next
}

function memoryStorage(): StorageBackend {
  const values = new Map<string, string>()
  return {
    getItem: (key) => values.get(key) ?? null,
    setItem: (key, value) => void values.set(key, value),
    removeItem: (key) => void values.delete(key),
    clear: () => values.clear(),
  }
}

/** Some in-app browsers have no storage, and whoever blocks cookies blocks it too: then the page alone remembers. */
export function ensureStorage() {
  for (const name of ['localStorage', 'sessionStorage'] as const) {
    try {
      if (window[name]) continue
    } catch {
      // blocked
    }
    Object.defineProperty(window, name, { value: memoryStorage() })
  }
}

export const storage = {
  /** An absent or unreadable key reads as the empty text. */
  get<K extends keyof StorageKeys>(key: K): StorageKeys[K] | '' {
    try {
      return JSON.parse(backend(key).getItem(key) ?? '""') ?? ''
    } catch {
      return ''
    }
  },

  /** Writing an absent value removes the key, so that nothing stale stays in its place. */
  set<K extends keyof StorageKeys>(key: K, value: StorageKeys[K] | undefined) {
    if (value == null) return storage.remove(key)
    try {
      backend(key).setItem(key, JSON.stringify(value))
    } catch {
      log('storage refused', key)
    }
  },

  remove(...keys: (keyof StorageKeys)[]) {
    for (const key of keys) backend(key).removeItem(key)
  },

  clear({ keep = [] }: { keep?: (keyof StorageKeys)[] } = {}) {
    const kept = keep.map((key) => [key, backend(key).getItem(key)] as const)
    storage.remove(...OF_TAB)
    backend().clear()
    for (const [key, text] of kept) if (text !== null) backend(key).setItem(key, text)
  },
}

/** Another tab's writing arrives key by key. */
const ARRIVED_AFTER = 50

/**
 * Calls `atOnce` whenever another tab changes the key, and `heed` where it was set or removed, once all that belongs to it
 * has arrived. A mere new value is not heeded: an answer that brings one would make two tabs load in turns for ever.
 */
export function onOtherTabs(key: keyof StorageKeys, heed: () => unknown, atOnce: () => unknown) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let left: unknown
  addEventListener('storage', (event) => {
    // A storage that was emptied tells so once, without a key.
    if (event.key !== key && event.key !== null) return
    atOnce()
    if (event.oldValue && event.newValue) return
    clearTimeout(timer)
    timer = setTimeout(heed, ARRIVED_AFTER)
  })
  // A page that the browser keeps for its back button hears of nothing meanwhile.
  addEventListener('pagehide', () => (left = storage.get(key)))
  addEventListener('pageshow', ({ persisted }) => persisted && left !== storage.get(key) && heed())
}

import { KeychainAccess, SecureStorage } from '@aparajita/capacitor-secure-storage'
import { Directory, Filesystem } from '@capacitor/filesystem'
import { log } from '../log'
import type { StorageBackend } from '../storage'

const RECORD = 'storage'
const INSTALLED = 'installed'

const pause = () => new Promise((end) => setTimeout(end, 100))

/** The secure store may refuse for a moment, and what is given up here is lost: sign-in, payments in doubt. */
const insist = <T>(work: () => Promise<T>) => work().catch(() => pause().then(work))

/**
 * All keys live in one record of the secure store. Tokens travel inside other values too (`userinfo`), and a list of
 * the secret keys would be wrong on the day someone forgets it.
 */
export async function openStorage(): Promise<StorageBackend> {
  const values = await insist(load).catch(() => {
    log('storage unreadable')
    return new Map<string, string>()
  })

  let writes = Promise.resolve()
  let waiting = false
  function changed() {
    if (waiting) return
    waiting = true
    writes = writes.then(() => {
      waiting = false
      return save(values)
    })
  }

  return {
    getItem: (key) => values.get(key) ?? null,
    setItem(key, value) {
      if (values.get(key) === value) return
      values.set(key, value)
      changed()
    },
    removeItem(key) {
      if (values.delete(key)) changed()
    },
    clear() {
      values.clear()
      changed()
    },
  }
}

async function load(): Promise<Map<string, string>> {
  await SecureStorage.setDefaultKeychainAccess(KeychainAccess.afterFirstUnlockThisDeviceOnly)
  // The iOS keychain outlives the app: a new installation must not wake up signed in. A folder marks the old one: where
  // iOS starts the app before the phone's first unlocking, its preferences read as empty until the process ends.
  const { files } = await Filesystem.readdir({ path: '', directory: Directory.Data })
  const installed = files.some(({ name }) => name === INSTALLED)
  if (!installed) {
    await SecureStorage.removeItem(RECORD)
    await Filesystem.mkdir({ path: INSTALLED, directory: Directory.Data })
  }
  const record = await SecureStorage.getItem(RECORD)
  // iOS answers a failed read as if nothing were there, and the first launch has left something.
  if (installed && record == null) {
    // Before the first unlocking every read fails, and nobody sees the page.
    while (document.hidden) await pause()
    throw new Error('no record')
  }
  return new Map(JSON.parse(record ?? '[]'))
}

async function save(values: Map<string, string>) {
  try {
    await insist(() => SecureStorage.setItem(RECORD, JSON.stringify([...values])))
  } catch {
    log('storage refused')
    // The old record could bring back a session that has ended.
    await SecureStorage.removeItem(RECORD).catch(() => {})
  }
}

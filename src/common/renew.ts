import { toRaw } from 'vue'

const lastLoaded = new WeakMap<object, object>()

/**
 * For an answer that may come while the user is at work on what an earlier one has brought: what the user has changed
 * since then stays, all else becomes what was loaded. `shown` is a record or, always with the same fields, a page.
 */
function renew<T extends object, Name extends keyof T>(shown: T, loaded: Pick<T, Name>): T {
  const before: Partial<T> = lastLoaded.get(toRaw(shown)) ?? {}
  for (const name of Object.keys({ ...before, ...loaded }) as Name[]) {
    const isUntouched = !(name in before) || toRaw(shown[name]) === before[name]
    if (isUntouched) shown[name] = loaded[name]
  }
  lastLoaded.set(toRaw(shown), { ...loaded })
  return shown
}

/** The server has taken over or refused what the user has changed, so the next answer counts again. */
export function taken<T extends object>(shown: T, name: keyof T) {
  const before: Partial<T> = lastLoaded.get(toRaw(shown)) ?? {}
  before[name] = toRaw(shown[name])
}

/** The loaded rows, each with what the user has changed in the one that is shown. `id` tells which they are. */
export const renewRows = <Row extends object>(shown: Row[], loaded: Row[], id = 'id' as keyof Row): Row[] =>
  loaded.map((row) => renew(shown.find((other) => String(other[id]) === String(row[id])) ?? ({} as Row), row))

/** What a page receives: decoded once, never to be decoded again. */
export type Query = Record<string, string | undefined>

export type QueryValues = Record<string, string | number | boolean | null | undefined>

/** Appends encoded values to a route that may already carry a query. An absent value becomes the empty text. */
export function withQuery(url: string, values: QueryValues = {}): string {
  const pairs = Object.entries(values).map(([key, value]) => `${encode(key)}=${encode(String(value ?? ''))}`)
  if (!pairs.length) return url
  return url + (url.includes('?') ? '&' : '?') + pairs.join('&')
}

export function splitQuery(url: string): { path: string; query: Query } {
  const [path, search] = splitAt(url, '?')
  const pairs = search.split('&').filter(Boolean)
  return { path, query: Object.fromEntries(pairs.map((pair) => splitAt(pair, '=').map(decode))) }
}

/** A record that travelled as JSON in a query; nothing when the text is absent or broken. */
export function parseRecord<T extends object>(text: string | undefined): Partial<T> | undefined {
  try {
    const value = JSON.parse(text ?? '')
    return value && typeof value === 'object' ? value : undefined
  } catch {
    return undefined
  }
}

export function isWebAddress(address: unknown): address is string {
  if (typeof address !== 'string' || !/^https?:\/\//i.test(address)) return false
  try {
    return !!new URL(address).host
  } catch {
    return false
  }
}

/** The origin that the app was served from: the demo tenant's server. */
export const pageOrigin = () => location.origin

function splitAt(text: string, mark: string): [string, string] {
  const at = text.indexOf(mark)
  return at < 0 ? [text, ''] : [text.slice(0, at), text.slice(at + 1)]
}

// Half an emoji, as left by a length limit, would make encodeURIComponent throw.
const encode = (text: string) => encodeURIComponent(text.replace(/\p{Surrogate}/gu, '\uFFFD'))

function decode(text: string) {
  return text.replace(/(%[0-9a-f]{2})+/gi, (escapes) => {
    try {
      return decodeURIComponent(escapes)
    } catch {
      return escapes
    }
  })
}

let ownAddresses: string[] = []
let allowedOrigins: string[] | undefined

/** Names the tenant's own hosts, by an address on each. */
export function useOwnHosts(addresses: string[]) {
  ownAddresses = addresses
}

export const isForeign = (address: string) =>
  !ownAddresses.some((own) => new URL(own).origin === new URL(address).origin)

/** Whether a web address may be shown inside the app. */
export const mayFrame = (address: string) => allowedOrigins?.includes(new URL(address).origin) ?? true

/** From now on frames show only the origins of these addresses, also after a redirect or a link inside them. */
export function frameOnly(addresses: string[]) {
  allowedOrigins = [...new Set(addresses.map((address) => new URL(address).origin))]
  const policy = { httpEquiv: 'Content-Security-Policy', content: `frame-src ${allowedOrigins.join(' ')}` }
  document.head.append(Object.assign(document.createElement('meta'), policy))
}

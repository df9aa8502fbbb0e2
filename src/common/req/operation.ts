import type { ApiEnvelope } from '@/api'

/** The field in which the third part of a legacy name travels. */
export type NameIn = 'app' | 'm' | 'both'

/** The fields that name an operation on the wire. A legacy name may end after its action: `app/pay/`. */
export function nameFields(operation: string, nameIn: NameIn = 'app') {
  const [module, action, name] = operation.split('/')
  if (action === undefined) return { api: operation }
  if (!name) return { module, action }
  return { module, action, ...(nameIn !== 'm' && { app: name }), ...(nameIn !== 'app' && { m: name }) }
}

export const operationOf = ({ api, module, action, app, m }: Record<string, unknown>) =>
  String(api ?? [module, action, app ?? m].join('/'))

/** Codes compare by value, so "200" becomes 200 here, once. A body that is no envelope passes as it is. */
export function asEnvelope<T>(body: unknown): ApiEnvelope<T> {
  const envelope = body as ApiEnvelope<T>
  return envelope.code == null ? envelope : { ...envelope, code: Number(envelope.code) }
}

import type { ApiEnvelope } from '@/api'

/** The fields that name an operation on the wire. */
export function nameFields(operation: string, nameIn: 'app' | 'm' = 'app') {
  const [module, action, name] = operation.split('/')
  return name ? { module, action, [nameIn]: name } : { api: operation }
}

export const operationOf = ({ api, module, action, app, m }: Record<string, unknown>) =>
  String(api ?? [module, action, app ?? m].join('/'))

/** Codes compare by value, so "200" becomes 200 here, once. A body that is no envelope passes as it is. */
export function asEnvelope<T>(body: unknown): ApiEnvelope<T> {
  const envelope = body as ApiEnvelope<T>
  return envelope.code == null ? envelope : { ...envelope, code: Number(envelope.code) }
}

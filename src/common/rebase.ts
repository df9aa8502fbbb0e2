const textOf = (value: unknown) => (value && typeof value === 'object' ? JSON.stringify(value) : String(value ?? ''))
const same = (one: unknown, other: unknown) => textOf(one) === textOf(other)

/**
 * For a record that several people edit: lays the touched fields of a draft, which started at `from`, over the newer
 * state `onto`. `overtaken` names those that have changed there too.
 */
export function rebase<T extends object, State extends Partial<T>>(
  draft: T,
  from: State,
  onto: State,
  fields = Object.keys(draft) as (keyof T)[],
) {
  const touched = fields.filter((field) => !same(draft[field], from[field]))
  return {
    draft: { ...onto, ...Object.fromEntries(touched.map((field) => [field, draft[field]])) },
    touched,
    overtaken: touched.filter((field) => !same(onto[field], from[field]) && !same(onto[field], draft[field])),
  }
}

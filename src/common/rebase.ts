import { toast } from '@/platform/feedback'
import { textOfRecord } from '@/platform/record'

const textOf = (value: unknown) => (value && typeof value === 'object' ? textOfRecord(value) : String(value ?? ''))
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

export interface SharedDraft<T> {
  draft?: T
  /** The draft as it would be, had nobody typed. */
  untouched?: T
  /** At the last load, somebody else had changed what was changed here. */
  overtaken: boolean
}

/** For the form of such a record, at every load and so before it is sent. `what` names the record. */
export function renewDraft<T extends object>(
  { draft, untouched }: Omit<SharedDraft<T>, 'overtaken'>,
  fresh: T,
  what: string,
): Required<SharedDraft<T>> {
  const { draft: next, overtaken } = rebase(untouched && draft ? draft : fresh, untouched ?? fresh, fresh)
  if (overtaken.length) tellOvertaken(what)
  // A copy, since a form may change its lists in place.
  return { draft: next, untouched: JSON.parse(JSON.stringify(fresh)) as T, overtaken: overtaken.length > 0 }
}

/** What has been changed of it here. */
export function changesOf<T extends object>({ draft, untouched }: Omit<SharedDraft<T>, 'overtaken'>) {
  if (!draft || !untouched) return undefined
  const { draft: changes, touched } = rebase<T, Partial<T>>(draft, untouched, {})
  return touched.length ? changes : undefined
}

export const tellOvertaken = (what: string) => toast(`${what}有变动，请核对后重新提交`)

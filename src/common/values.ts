// Reading the server's values. It writes numbers as texts, and an empty list in the place of a record that it lacks.
import type { Numeric } from '@/api'

type Value = Numeric | null | undefined

/** Whether a field is one of these codes. An absent field is none, not even 0. */
export const is = (value: Value, ...codes: number[]) => value != null && value !== '' && codes.includes(Number(value))

/** A flag comes as true, 1 or "1", and its absence as false, 0, "0" or nothing. */
export const isSet = (flag: Value | boolean) => !!flag && flag !== '0'

/** A row that the server could not read itself comes as null. */
export const listOf = <T>(list: T[] | null | undefined): T[] =>
  Array.isArray(list) ? list.filter((entry) => entry != null) : []

/** For a list that comes in pages: a row that is null stays, since a page that is short would be the last one. */
export const mapRows = <Row, Other>(rows: Row[] | null | undefined, change: (row: Row) => Other): Other[] =>
  Array.isArray(rows) ? rows.map((row) => (row == null ? (row as never) : change(row))) : []

/** Entries whose `status` is a flag, as true or false. */
export const withFlags = <T extends { status?: Value | boolean }>(entries: T[] | null | undefined) =>
  listOf(entries).map((entry) => ({ ...entry, status: isSet(entry.status) }))

export const recordOf = <T extends object>(value: T | [] | null | undefined) =>
  value && !Array.isArray(value) ? value : undefined

/** The entries of a text that is joined with commas: ids, labels, picture addresses. */
export const commaList = (text: Value) =>
  String(text ?? '')
    .split(',')
    .filter(Boolean)

/** Writes several members at once. Unlike `Object.assign`, it has the compiler check their names and types. */
export const assign = <T extends object, K extends keyof T>(target: T, values: Pick<T, K>) => {
  // eslint-disable-next-line no-restricted-syntax -- the one checked way to it
  Object.assign(target, values)
}

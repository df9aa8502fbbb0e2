/** By names alone: a long form is read at every tap, and its values may be whole descriptions. */
const byName = ([one]: [string, unknown], [other]: [string, unknown]) => (one < other ? -1 : 1)

const sorted = (_name: string, value: unknown) =>
  value && typeof value === 'object' && !Array.isArray(value)
    ? Object.fromEntries(Object.entries(value).sort(byName))
    : value

/** The same text for the same values: iOS hands over a record's fields in another order each time. */
export const textOfRecord = (record: unknown) => JSON.stringify(record, sorted)

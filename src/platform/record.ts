const sorted = (_name: string, value: unknown) =>
  value && typeof value === 'object' && !Array.isArray(value) ? Object.fromEntries(Object.entries(value).sort()) : value

/** The same text for the same values: iOS hands over a record's fields in another order each time. */
export const textOfRecord = (record: unknown) => JSON.stringify(record, sorted)

import type { Numeric } from '@/api'

/** The server writes a flag as true, 1 or "1", and its absence as false, 0, "0" or nothing. */
export const isSet = (flag: Numeric | boolean | null | undefined) => !!flag && flag !== '0'

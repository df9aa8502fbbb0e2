import type { Numeric } from '@/api'

/** The server sends a flag as a boolean, a number or a text. */
export const isSet = (flag: Numeric | boolean | null | undefined) => !!flag && flag !== '0'

/*
 * Tells whether a search order can be turned round: true for volume and price, false for any other
 * key.
 */
import type { SortKey } from '@/api/search'

export const hasDirection = (key: SortKey) => key === 'volume' || key === 'price'

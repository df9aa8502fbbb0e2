import type { Numeric } from '@/api'

/** Sums are made in whole cents. What is no amount counts as 0. */
export const toCents = (amount: Numeric | null | undefined) => Math.round(Number(amount) * 100) || 0

/** "12.50" */
export const formatCents = (cents: number) => (cents / 100).toFixed(2)

/** Two decimals; "0.00" for what is no amount. */
export const formatMoney = (amount: Numeric | null | undefined) => formatCents(toCents(amount))

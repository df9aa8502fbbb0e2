// A discount is sent as the share of the price that remains, and told in tenths.
import type { Numeric } from '@/api'
import { toCents } from '@/common/money'

export const isRate = (rate: Numeric | undefined) => Number(rate) > 0 && Number(rate) < 1

/** 0.57 is 5.7, which plain multiplication misses. Without a rate, 10. */
export const tenthsOf = (rate: Numeric | undefined) => Number(((Number(rate) || 1) * 10).toFixed(4))

/** What a member's grade takes off, in cents. */
export const gradeSaving = ({
  grade_rate,
  grade_rate_amount,
}: {
  grade_rate?: Numeric
  grade_rate_amount?: Numeric
}) => (isRate(grade_rate) ? toCents(grade_rate_amount) : 0)

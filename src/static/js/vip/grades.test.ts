/*
 * Checks which periods of a grade are offered, and how they read, when opening and when upgrading.
 */
import { expect, it } from 'vitest'
import type { MemberGrade, PurchaseMode } from '@/api/membership'
import { OPEN, periodsOf, UPGRADE } from './grades'

const gold = { id: 2, name: '黄金', money: 25, money_j: 68, money_n: 238 }

it.each<[MemberGrade, PurchaseMode, string[]]>([
  [gold, OPEN, ['1 月卡黄金 享一月会员特权 25', '2 季卡黄金 享一季会员特权 68', '3 年卡黄金 享一年会员特权 238']],
  [{ ...gold, money: '0.00', money_j: '' }, OPEN, ['3 年卡黄金 享一年会员特权 238']],
  [{ ...gold, money_up: '1' }, UPGRADE, ['1 黄金 会员特权 25']],
])('offers the periods that have a price (%#)', (grade, mode, rows) => {
  // Joins the values in the order `periodsOf` writes them: method, title, subtitle, price.
  expect(periodsOf(grade, mode).map((period) => Object.values(period).join(' '))).toEqual(rows)
})

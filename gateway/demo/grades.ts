/*
 * Defines the four membership grades and makes one demo user a member. The membership is seeded
 * apart from the grades because its end depends on the shop's time.
 */
import type { Shop } from '../records'
import type { Grade } from '../records/grades'
import { pic, yuan } from '../records/values'
import { DAY, now } from '../rules/clock'
import { demoUser } from './users'

/**
 * The prices stand in the order month, season, year, and one left out becomes 0. Each id needs a
 * picture named after it, such as `grade-1`.
 */
function grade(
  id: number,
  name: string,
  rate: number,
  [month = 0, season = 0, year = 0]: number[],
  textColour: string,
): Grade {
  const pictures = { picture: pic(`grade-${id}`), icon: pic('grade-icon') }
  return { id, name, rate, prices: [yuan(month), yuan(season), yuan(year)], ...pictures, textColour }
}

export const createGrades = (): Grade[] => [
  grade(1, '白银会员', 0.95, [12, 32, 108], '#323b48'),
  grade(2, '黄金会员', 0.9, [25, 68, 238], '#54350c'),
  grade(3, '铂金会员', 0.85, [45, 125, 428], '#16394d'),
  grade(4, '黑钻会员', 0.8, [0, 268, 888], '#f3dfb6'),
]

export function seedMembers(shop: Shop) {
  demoUser(shop, 12).membership = { gradeId: 2, until: now(shop) + 200 * DAY }
}

/*
 * Creates the demo's users and looks them up for the other seeds. Those seeds refer to users by
 * bare id, so the lookup throws on an unknown one and a wrong seed stops at once, with the id in
 * the message, instead of failing later on undefined.
 */
import type { Shop } from '../records'
import { createUser, type User } from '../records/users'
import { pic, yuan } from '../records/values'

/** For the seeds, in which a missing user is a slip of the pen. */
export function demoUser(shop: Shop, id: number): User {
  const user = shop.users.find((each) => each.id === id)
  if (!user) throw new Error(`The demo shop has no user ${id}`)
  return user
}

/**
 * The ids are written out, with gaps, because other seeds rely on them: 3 and 18 own stores, 5 to
 * 7 buy the tea store's orders. Renumbering a user means changing those too. Each call makes new
 * records.
 */
export const createUsers = (): User[] => [
  createUser(1, 'demo', '林知行', 1, {
    birthday: '1988-06-18',
    score: 2860,
    balance: yuan(2000),
    paymentPassword: '123456',
  }),
  createUser(2, 'nophone', '新朋友', 0, { mobile: '' }),
  createUser(3, 'merchant', '沈青岚', 2, { birthday: '1982-03-09', score: 640, paymentPassword: '123456' }),
  createUser(4, 'suwanqing', '苏晚晴', 2, { score: 1210 }),
  createUser(5, 'zhouyuanzhou', '周远舟', 1, { score: 380 }),
  createUser(6, 'xuxiaoman', '许小满', 2, { score: 95 }),
  createUser(7, 'guchangchuan', '顾长川', 1, {
    score: 4420,
    card: {
      template: pic('business-card'),
      posts: ['秘书长', '理事'],
      landline: '0571-00000001',
      email: 'gu@tonghe.example',
    },
  }),
  createUser(12, 'member', '叶知秋', 2, { avatar: pic('avatar-3'), balance: yuan(800), paymentPassword: '123456' }),
  createUser(18, 'merchant2', '江北屿', 1, {
    avatar: pic('avatar-5'),
    balance: yuan(1500),
    paymentPassword: '123456',
    identity: { name: '江北屿', idNo: '350203199007150037' },
  }),
  createUser(19, 'applicant', '陆听禾', 2, { avatar: pic('avatar-6') }),
]

import type { Shop } from '.'
import { pic, yuan, type Cents, type Instant, type PicturePath } from './values'

export interface User {
  id: number
  /** The public id, which share links carry. */
  userId: string
  account: string
  password: string
  /** Empty until one is set. */
  paymentPassword: string
  /** Empty until a phone is bound. */
  mobile: string
  name: string
  avatar: PicturePath
  /** 0 not given, 1 male, 2 female */
  sex: 0 | 1 | 2
  /** `YYYY-MM-DD`, or empty when not given. */
  birthday: string
  /** This and `balance` change only through the ledgers. */
  score: number
  balance: Cents
  membership?: { gradeId: number; until: Instant }
  /** Absent until the real name is verified. */
  identity?: { name: string; idNo: string }
  /** The community's own staff have a business card. */
  card?: { template: PicturePath; posts: string[]; landline: string; email: string }
}

export const createUser = (
  id: number,
  account: string,
  name: string,
  sex: User['sex'],
  rest: Partial<User> = {},
): User => ({
  id,
  userId: `user${1000 + id}`,
  account,
  password: 'demo1234',
  paymentPassword: '',
  mobile: String(13800138000 + id - 1),
  name,
  avatar: pic(id === 1 ? 'avatar' : `avatar-${id}`),
  sex,
  birthday: '',
  score: 0,
  balance: 0,
  ...rest,
})

/** For the seeds, in which a missing user is a slip of the pen. */
export function demoUser(shop: Shop, id: number): User {
  const user = shop.users.find((each) => each.id === id)
  if (!user) throw new Error(`The demo shop has no user ${id}`)
  return user
}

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

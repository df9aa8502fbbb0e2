import { pic, type Cents, type Instant, type PicturePath } from './values'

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

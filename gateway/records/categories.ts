import type { PicturePath } from './values'

export interface Category {
  id: number
  name: string
  picture: PicturePath
  /** Two levels only. Goods belong to a child. */
  children: Category[]
}

export interface Brand {
  id: number
  name: string
  logo: PicturePath
}

/** The third level, which only the back office shows. Goods that name none are in one by a keyword of its name. */
export const SUBCATEGORIES = [
  ...['红茶', '绿茶', '乌龙茶', '普洱', '花茶', '白茶'].map((name, at) => ({ id: 1101 + at, parentId: 11, name })),
  { id: 6101, parentId: 61, name: '紫砂' },
]

import type { Brand, Category } from '../records/categories'
import { pic } from '../records/values'

const category = (id: number, name: string, picture: string, ...children: Category[]): Category => ({
  id,
  name,
  picture: pic(picture),
  children,
})

// prettier-ignore
export const createCategories = (): Category[] => [
  category(1, '茶酒饮品', 'tin',
    category(11, '茶叶', 'tin'), category(12, '咖啡', 'coffee'), category(13, '酒水', 'wine')),
  category(2, '粮油生鲜', 'rice',
    category(21, '米面粮油', 'rice'), category(22, '蜂蜜坚果', 'honey'), category(23, '鲜果禽蛋', 'oranges')),
  category(3, '办公用品', 'notebook',
    category(31, '文具本册', 'notebook'), category(32, '桌椅灯具', 'chair')),
  category(4, '家居日用', 'towel',
    category(41, '家纺布艺', 'towel'), category(42, '香薰摆件', 'diffuser')),
  category(5, '数码电器', 'phones',
    category(51, '影音设备', 'phones'), category(52, '数码配件', 'keyboard'), category(53, '小家电', 'kettle')),
  category(6, '杯壶茶具', 'teapot',
    category(61, '茶具', 'teapot'), category(62, '水杯', 'thermos')),
  category(7, '服饰箱包', 'bag',
    category(71, '服饰配件', 'tshirt'), category(72, '箱包', 'suitcase')),
  category(8, '商务礼品', 'gift',
    category(81, '节庆礼盒', 'gift'), category(82, '文创工艺', 'fan')),
]

/** Every store has a house brand, under the store's own id. */
export const createBrands = (): Brand[] =>
  ['青岚', '禾田', '朴木', '云桥', '北屿', '澄光', '棉里', '南坡', '墨川', '松醪', '远汀', '拾翠'].map(
    (name, index) => ({
      id: index + 1,
      name,
      logo: pic(`store-${index + 1}`),
    }),
  )

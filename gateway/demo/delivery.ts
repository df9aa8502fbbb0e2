/*
 * Builds the demo's delivery records: addresses of users, pickup places of a store and its freight
 * templates. Addresses are written as one string and split by `at`, and freight rules name
 * provinces in the same spelling.
 */
import type { FreightTemplate, PickupStore, UserAddress } from '../records/delivery'
import { yuan, type Address } from '../records/values'

/**
 * The parts stand in the order province, city, district, street with one space between them. A
 * missing part becomes an empty string, and anything after a fourth space is dropped, so the
 * street itself must hold no space.
 */
const at = (place: string): Address => {
  const [province = '', city = '', district = '', street = ''] = place.split(' ')
  return { province, city, district, street }
}

// prettier-ignore
export const createAddresses = (): UserAddress[] => [
  { id: 1, userId: 1, name: '林知行', tel: '13800138000', isDefault: true, ...at('浙江省 杭州市 西湖区 示例路1号同禾大厦8层') },
  { id: 2, userId: 1, name: '林知远', tel: '13800138010', isDefault: false, ...at('广东省 深圳市 南山区 示例大道66号海景花园3栋1202') },
  { id: 3, userId: 1, name: '周静宜', tel: '13800138011', isDefault: false, ...at('新疆维吾尔自治区 乌鲁木齐市 天山区 示例街9号') },
  { id: 4, userId: 4, name: '苏晚晴', tel: '13800138003', isDefault: true, ...at('江苏省 苏州市 姑苏区 示例巷12号') },
  { id: 12, userId: 12, name: '叶知秋', tel: '13800138011', isDefault: true, ...at('浙江省 宁波市 海曙区 示例路27号') },
]

// prettier-ignore
export const createPickupStores = (): PickupStore[] => [
  { id: 1, storeId: 1, name: '青岚茶业西湖店', mobile: '0571-00000011', hours: '09:00~21:00', isDefault: true, ...at('浙江省 杭州市 西湖区 示例路18号一层') },
  { id: 2, storeId: 1, name: '青岚茶业武夷山总店', mobile: '0599-0000012', hours: '08:30~18:00', isDefault: false, ...at('福建省 南平市 武夷山市 示例路8号') },
]

/**
 * Province names must be spelled in full, as in the addresses: 浙江省 of address 1 is in the 8 yuan
 * rule, and 新疆维吾尔自治区 of address 3 in the 25 yuan one.
 */
export const createFreightTemplates = (): FreightTemplate[] => [
  { id: 1, storeId: 1, name: '全国包邮', method: 0, isDefault: true, rules: [{ freight: 0, provinces: ['福建省'] }] },
  {
    id: 2,
    storeId: 1,
    name: '重货按省计费',
    method: 0,
    isDefault: false,
    rules: [
      { freight: yuan(8), provinces: ['浙江省', '江苏省', '上海市', '福建省'] },
      { freight: yuan(12), provinces: ['广东省', '北京市', '江西省', '湖北省'] },
      { freight: yuan(25), provinces: ['新疆维吾尔自治区', '西藏自治区'] },
    ],
  },
]

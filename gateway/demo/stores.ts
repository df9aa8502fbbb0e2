/*
 * Builds the demo's stores from a compact table. Each row names a place in PLACES, from which the
 * store helper takes the address and coordinates, while the id yields the logo, street number and
 * phone. What a row does not say gets a default that its last argument can replace.
 */
import type { Store } from '../records/stores'
import { pic, yuan } from '../records/values'

/**
 * Province, city, district, longitude, latitude: the order matters, because store unpacks by
 * position. "as const" keeps each entry a tuple, so that the numbers are not typed as possible
 * texts.
 */
const PLACES = {
  wuyishan: ['福建省', '南平市', '武夷山市', 118.04, 27.76],
  hanzhong: ['陕西省', '汉中市', '汉台区', 107.03, 33.07],
  hangzhou: ['浙江省', '杭州市', '西湖区', 120.13, 30.26],
  jingdezhen: ['江西省', '景德镇市', '珠山区', 117.2, 29.3],
  xiamen: ['福建省', '厦门市', '思明区', 118.08, 24.45],
  shenzhen: ['广东省', '深圳市', '南山区', 113.93, 22.53],
  nantong: ['江苏省', '南通市', '通州区', 121.07, 32.07],
  ganzhou: ['江西省', '赣州市', '信丰县', 114.92, 25.39],
  shaoxing: ['浙江省', '绍兴市', '越城区', 120.58, 30.0],
} as const

/**
 * Services come as one text split at spaces, so no single service may contain one. The spread of
 * rest stands last to win over the defaults: that is how a store gets an owner or a balance, or is
 * closed.
 */
function store(
  id: number,
  name: string,
  place: keyof typeof PLACES,
  cover: string,
  slogan: string,
  services: string,
  followers: number,
  rest: Partial<Store> = {},
): Store {
  const [province, city, district, longitude, latitude] = PLACES[place]
  return {
    id,
    name,
    company: `${city}${name}有限公司`,
    ownerId: null,
    logo: pic(`store-${id}`),
    cover: pic(cover),
    slogan,
    open: true,
    address: { province, city, district, street: `示例路${id * 8}号` },
    // Neighbours in one city stand a little apart, so that their distances differ.
    longitude: Number((longitude + id / 1000).toFixed(3)),
    latitude,
    phone: `400-000-${String(id).padStart(4, '0')}`,
    services: services.split(' '),
    followers,
    balance: 0,
    ...rest,
  }
}

/**
 * A function and not a constant, so that each call gives fresh records and a change in one shop
 * does not reach another. An ownerId must be the id of a user in createUsers, here 3 and 18.
 */
export const createStores = (): Store[] => [
  store(1, '青岚茶业', 'wuyishan', 'enterprise-tea', '三代人守一片茶山', '产地直供 礼盒定制', 3286, {
    balance: yuan(8640),
    ownerId: 3,
  }),
  store(2, '禾田农庄', 'hanzhong', 'news-tea', '应季而作，应季而食', '产地直供 员工福利', 2140),
  store(3, '朴木家居', 'hangzhou', 'news-factory', '把办公室过成家', '办公集采 上门安装', 1875),
  store(4, '云桥器物', 'jingdezhen', 'enterprise-clay', '日日可用的好器物', '刻字定制 破损包赔', 2652),
  store(5, '北屿咖啡', 'xiamen', 'news-city', '下单之后才烘焙', '新鲜烘焙 会议茶歇', 1308, { ownerId: 18 }),
  store(6, '澄光电子', 'shenzhen', 'news-city', '安静好用的桌面电器', '一年质保 企业采购', 1964),
  store(7, '棉里纺织', 'nantong', 'news-factory', '从一朵棉花做起', '工装定制 七天退换', 842),
  store(8, '南坡果园', 'ganzhou', 'news-tea', '树上熟了才摘', '现摘现发 坏果包赔', 1127),
  store(9, '墨川文具', 'hangzhou', 'news-city', '好好写字，慢慢做事', '标志烫印 办公集采', 536),
  store(10, '松醪酒坊', 'shaoxing', 'enterprise-clay', '冬酿春榨，陶坛慢陈', '宴会用酒 封坛定制', 719),
  store(11, '远汀箱包', 'xiamen', 'news-factory', '为出差的人做箱包', '五年保修 企业采购', 468),
  store(12, '拾翠花房', 'hangzhou', 'enterprise-tea', '给每张桌子一点绿', '绿植租摆 同城配送', 203, { open: false }),
]

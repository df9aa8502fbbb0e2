/*
 * Builds the customer types and enterprises of the demo community, with new arrays and objects on
 * each call.
 */
import type { CustomerType, Enterprise } from '../../records/community/enterprises'

export const createCustomerTypes = (): CustomerType[] => [
  { id: 1, name: '茶酒食品' },
  { id: 2, name: '家居器物' },
  { id: 3, name: '办公科技' },
]

/**
 * `typeId` must be an id from `createCustomerTypes`, 1 to 3 here: enterprise 6 has type 3, 办公科技.
 * `recommended` and `unplaced` are simply absent where they are not true.
 */
export const createEnterprises = (): Enterprise[] => [
  { id: 1, typeId: 1, recommended: true, memberOf: ['商会', '协会'] },
  { id: 2, typeId: 1, memberOf: ['商会'] },
  { id: 3, typeId: 2, memberOf: ['商会', '协会'] },
  { id: 4, typeId: 2, recommended: true, memberOf: ['商会', '协会'] },
  { id: 5, typeId: 1, recommended: true, memberOf: ['商会', '协会'] },
  { id: 6, typeId: 3, recommended: true, memberOf: ['商会', '协会'] },
  { id: 7, typeId: 2, memberOf: ['协会'] },
  { id: 8, typeId: 1, unplaced: true, memberOf: ['商会', '协会'] },
  { id: 9, typeId: 3, memberOf: ['商会', '协会'] },
  { id: 10, typeId: 1, memberOf: ['商会', '协会'] },
  { id: 11, typeId: 3, memberOf: ['商会', '协会'] },
  { id: 12, typeId: 2, recommended: true, memberOf: ['商会', '协会'] },
]

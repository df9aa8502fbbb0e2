import type { Numeric } from '.'
import type { GoodsCard } from './catalogue'

export interface PresaleGoods extends Pick<GoodsCard, 'id' | 'imgurl' | 'product_title' | 'price'> {
  deposit?: Numeric
  /** Set for goods that carry tags. */
  s_type?: Numeric
}

declare module '.' {
  interface Operations {
    'app/preSellGoods/getGoodsList': { fields: { type: '1' }; data: { goodsList: PresaleGoods[] } }
  }
}

import type { CampaignCandidate, ScopeGoods } from '@/api/storePromotions'
import { storage } from '@/platform/storage'
import type { CouponForm } from './form'

declare module '@/platform/storage' {
  interface StorageKeys {
    /** The chosen categories' ids, joined by ",". */
    chooseClass: string
    /** Their names. */
    chooseClassText: string
    /** The goods chosen for a coupon, or the SKUs chosen for a campaign. */
    checkProList: ScopeGoods[] | CampaignCandidate[]
    /** The ids of an edited coupon's goods, joined by ",". */
    checkProListId: string
    /** Their titles, for goods that the picker's one page lacks. */
    checkProListText: string
  }
}

export function clearScope() {
  storage.remove('chooseClass', 'chooseClassText', 'checkProList', 'checkProListId', 'checkProListText')
}

/** So that the pickers open with the coupon's scope ticked. */
export function offerScope({ categories, goods }: CouponForm) {
  storage.set('chooseClass', categories.ids)
  storage.set('chooseClassText', categories.names)
  storage.set('checkProListId', goods.ids)
  storage.set('checkProListText', goods.names)
}

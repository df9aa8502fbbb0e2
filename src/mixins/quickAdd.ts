import { defineComponent } from 'vue'
import type { Numeric } from '@/api'
import { addToCart } from '@/common/cart'
import { openGoods } from '@/common/goods'
import { guard, tellRefusal } from '@/common/guard'
import { post, postDirect } from '@/common/req/request'
import { adoptToken, sessionToken } from '@/common/session'
import { is } from '@/common/values'
import { skuSheetOf, type SkuConfirmation } from '@/static/js/goods/skuSheet'
import { language } from '@/language'
import { toast, withLoading } from '@/platform/feedback'

export interface QuickAddOptions {
  /** Direct gateway calls: there is no expiry handling. */
  direct?: boolean
  /** How long the success toast stays. */
  toastMs?: number
  /** The sheet opens with the product's cover and one price instead of its first picture and price range. */
  cover?: boolean
  /** The page is blocked while the product loads. */
  blocking?: boolean
}

/**
 * Adds goods to the cart from a list. It shares the page's `fastTap` with the page's other actions.
 *
 *     mixins: [quickAdd()]
 *     <AddToCart @click="shopping_j(row.id)" />
 *     <skus ref="attrModal" @confirm="_confirm" />
 *
 * A page that has more to do after a success defines `afterQuickAdd(numb)`.
 */
export function quickAdd({ direct, toastMs, cover, blocking }: QuickAddOptions = {}) {
  const send = direct ? postDirect : post
  const texts = language.shoppingCart

  return defineComponent({
    data: () => ({ fastTap: true, proid: '' as Numeric }),
    methods: {
      shopping_j(id: Numeric) {
        return guard(this, async () => {
          const ask = () => send('app/product/index', { pro_id: id })
          const { data } = await (blocking ? withLoading('', ask) : ask())
          if (!data?.pro || !this.$page.isTop) return
          // Online goods are only bought at once: the cart's checkout would send them by post.
          if (is(data.active, 6)) return openGoods(id, { toback: true })
          const { pro, qj_price, attribute_list } = data
          if (is(pro.status, 3)) return toast(texts.proDown)
          const shown = cover
            ? { imgurl: pro.photo_x, price: pro.price }
            : { imgurl: pro.img_arr?.[0], price: qj_price }
          this.proid = id
          skuSheetOf(this)?.initData({ ...shown, num: pro.num, skuBeanList: attribute_list })
          skuSheetOf(this)?._mask_display()
        })
      },
      _confirm({ haveSkuBean, num, numb }: SkuConfirmation) {
        return guard(this, () => {
          if (num === 0) return toast(texts.kucunTips, 1000)
          return haveSkuBean ? this._shopping(haveSkuBean.cid, numb) : toast(texts.chooseAttrTips, 1000)
        })
      },
      async _shopping(attribute_id: Numeric, num: number) {
        const line = { pro_id: this.proid, attribute_id, num, type: 'addcart' } as const
        const { code, data, message } = await addToCart(line, () =>
          send('app/product/add_cart', { ...line, access_id: sessionToken() }),
        )
        if (code !== 200) return direct && tellRefusal(message)
        toast(texts.addSuc, toastMs)
        adoptToken(data?.access_id)
        await this.afterQuickAdd(num)
      },
      afterQuickAdd(_numb: number): unknown {
        return undefined
      },
    },
  })
}

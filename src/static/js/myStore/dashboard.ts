/*
 * Turns the merchant's own store record into what a dashboard needs: whether a deposit is owed,
 * the figures, and the menu, the last two with the routes they lead to. Fields of the record may
 * be missing, so a figure's value can be undefined. Each function works from the record it is
 * handed and keeps no state of its own.
 */
import { ClipboardList, Package, PackagePlus, PackageSearch } from '@lucide/vue'
import { ShieldCheck, Store, Ticket, Truck, UsersRound, Wallet } from '@lucide/vue'
import type { Sparse } from '@/api'
import type { MerchantStore } from '@/api/myStore'
import { isSet } from '@/common/values'
import { language } from '@/language'
import { withQuery } from '@/platform/url'
import { stockingRights } from './ownStore'

type Own = Sparse<MerchantStore>

const texts = language.myStore
const PAGES = '/pagesA/myStore'

export const owesDeposit = ({ mch_data }: Own) => isSet(mch_data?.isPromiseSwitch) && !isSet(mch_data?.isPromisePay)

export const figuresOf = ({ mch_data: store }: Own) => [
  { label: texts.todayOrder, value: store?.order_num, route: `${PAGES}/myOrder?status=all` },
  { label: texts.noDeliveryOrder, value: store?.order_num1, route: `${PAGES}/myOrder?status=dfh` },
  { label: texts.afterSales, value: store?.order_num2, route: `${PAGES}/myOrder?status=sh` },
  { label: texts.visitors, value: store?.visitor_num, route: `${PAGES}/myCli` },
  { label: texts.newIncome, value: store?.income, route: `${PAGES}/myOrder?status=all` },
  { label: texts.balance, value: store?.account_money, route: `${PAGES}/myCha` },
]

export function menuOf(own: Own) {
  // The rights are used twice: they decide whether the first two entries are offered, and they
  // travel in the query of the goods pages.
  const rights = stockingRights(own)
  // Each row is label, icon, route and whether it is offered. The filter below reads them by
  // position, and the order of the rows is the order of the menu.
  const entries = [
    [texts.optional, PackageSearch, withQuery(`${PAGES}/choose_shopping`, rights), rights.up1 && isSet(own.zx)],
    [texts.shelves, PackagePlus, `${PAGES}/uploadPro`, rights.up2],
    [texts.myPro, Package, withQuery(`${PAGES}/myPro`, rights), true],
    [texts.myOrder, ClipboardList, `${PAGES}/myOrder`, true],
    [texts.coupons, Ticket, `${PAGES}/coupon`, isSet(own.coupon_status)],
    [texts.withdrawal, Wallet, `${PAGES}/myCha`, true],
    [texts.myCli, UsersRound, `${PAGES}/myCli`, true],
    [texts.freight, Truck, `${PAGES}/freight`, true],
    [texts.storeManag, Store, `${PAGES}/storeList?status_class=1`, true],
    [texts.bzjgl, ShieldCheck, '/pagesC/bond/index', isSet(own.mch_data?.isPromiseSwitch)],
  ] as const
  return entries.filter(([, , , offered]) => offered).map(([label, icon, route]) => ({ label, icon, route }))
}

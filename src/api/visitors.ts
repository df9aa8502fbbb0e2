import type { Operation } from '.'

/**
 * What meets a visitor after a refusal: the page's sign-in popup, the login page once the refusal has been read, or only
 * the failed state, which offers to sign in.
 */
export type SignInBy = 'popup' | 'loginPage' | 'failedState'

/** These refuse a visitor by code 404, or 115, where all others say 203. The request client does what stands here. */
export const signInBy: Partial<Record<Operation, SignInBy>> = {
  'app/getcode/share': 'popup',
  'app/getcode/share_shop': 'popup',
  'app/groupbuy/grouphome': 'popup',
  'app/groupbuy/grouporder': 'popup',
  'app/groupbuy/group_success_detail': 'popup',
  'app/groupbuy/group_other_detail': 'popup',
  'app/groupbuy/removeGroupOrder': 'popup',
  'app/groupbuy/del_order': 'popup',
  'app/pthd_groupbuy/grouphome': 'popup',
  'app/pthd_groupbuy/grouporder': 'popup',
  'app/pthd_groupbuy/group_success_detail': 'popup',
  'app/pthd_groupbuy/group_other_detail': 'popup',
  'app/pthd_groupbuy/removeGroupOrder': 'popup',
  'app/pthd_groupbuy/del_order': 'popup',
  'app/bargain/mybargain': 'popup',
  'app/bargain/helpbargain': 'popup',
  'app/commcenter/index': 'popup',
  'app/user/into_withdrawals': 'popup',

  'app/getcode/index': 'loginPage',
  'app/message/index': 'loginPage',
  'app/sign/index': 'loginPage',
  'app/mch/ownIndex': 'loginPage',
  'mch/promise/index': 'loginPage',
  'app/mch/get_attribute_name': 'loginPage',
  'app/mch/get_attribute_value': 'loginPage',
  'app.logistics.order.delivery.prepare': 'loginPage',
  'app.logistics.order.delivery.submit': 'loginPage',

  'app/cart/indexNew': 'failedState',
  'app/bargain/createbargain': 'failedState',
  'app/bargain/getgoodsdetail': 'failedState',
  'app/recharge/grade': 'failedState',
  'app/recharge/upgrade': 'failedState',
  'app/recharge/grade_center': 'failedState',
}

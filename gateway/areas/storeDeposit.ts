/*
 * Takes, shows and returns a store's deposit. The payment request answers with a number derived
 * from the store, and the payable registered here turns that number back into the store and the
 * sum due. The deposit is recorded in settle, not in the request handler, which itself starts
 * payment only for the wallet.
 */
import type { Store } from '../records'
import { paragraphs } from '../records/values'
import { cents, inYuan, money, ok, refuse, signedIn, type Area } from '../handlers'
import { dateTime, now } from '../rules/clock'
import { depositNumber, ownStore, returnDeposit } from '../rules/merchants'
import { checkPaymentPassword, definePayable, payFromWallet, payingState } from '../rules/payments'

const TRY_AGAIN = 999

const promiseText = paragraphs(
  '1. 保证金用于保障买家权益，交纳后方可使用店铺的各项功能。',
  '2. 保证金可随时申请全额退还，退还后店铺无法继续经营。',
)

/**
 * A deposit on the store is the mark of having paid. This is asked both when payment is requested
 * and when the payable is looked up.
 */
const checkUnpaid = (store: Store) => store.deposit && refuse('保证金已交纳')

definePayable((sNo, { shop }) => {
  // The number is not stored as such: it is worked out for each store until one matches.
  const store = shop.stores.find((each) => depositNumber(shop, each) === sNo)
  if (!store?.ownerId) return undefined
  checkUnpaid(store)
  return {
    sNo,
    userId: store.ownerId,
    due: shop.mall.storeDeposit,
    walletKind: 'deposit',
    // Keeps the sum paid, so the store's deposit page still shows it after the mall changes its
    // price.
    settle: (_method, amount) => (store.deposit = { amount, paidAt: now(shop) }),
  }
})

export const storeDeposit = {
  'mch/promise/index': (_fields, context) => {
    const { shop } = context
    const { payment, user_money, password_status } = payingState(shop, signedIn(context))
    return ok({
      promisePrice: money(shop.mall.storeDeposit),
      promiseText,
      userMoney: user_money,
      payment,
      isSetPayment: password_status,
    })
  },

  'mch/promise/promiseManage': ({ mch_id }, context) => {
    const { amount, paidAt } = ownStore(context, mch_id).deposit ?? refuse('您尚未交纳保证金')
    return ok({ promisePrice: money(amount), payDate: dateTime(paidAt), promiseText })
  },

  'mch/promise/returnPromisePrice': ({ mch_id }, context) => {
    const { shop } = context
    const store = ownStore(context, mch_id)
    if (!store.deposit) refuse('您尚未交纳保证金')
    returnDeposit(shop, store)
    return ok()
  },

  'mch/promise/payment': (fields, context) => {
    const { shop } = context
    const user = signedIn(context)
    const store = ownStore(context, fields.mch_id)
    checkUnpaid(store)
    const amount = shop.mall.storeDeposit
    // The sum the client saw must equal the current one, or the owner would agree to one price and
    // be charged another.
    if (cents(fields.money) !== amount) refuse('保证金金额已变化，请返回后重新提交')

    const sNo = depositNumber(shop, store)
    if (fields.payType === 'wallet_pay') {
      // Password and balance are both checked before payFromWallet, so either refusal carries
      // TRY_AGAIN.
      checkPaymentPassword(shop, user, fields.pwd, TRY_AGAIN)
      if (user.balance < amount) refuse('余额不足', TRY_AGAIN)
      payFromWallet({ sNo, payment_money: fields.money }, context)
    }
    return ok({ orderNo: sNo, orderId: sNo.slice(3), total: inYuan(amount) })
  },
} satisfies Area

import type { Shop, Store } from '../demo'
import { byId, cents, money, ok, refuse, signedIn, type Area } from '../handlers'
import { now } from '../rules/clock'
import { checkPaymentPassword, definePayable, payFromWallet } from '../rules/payments'

const TRY_AGAIN = 999

/** A store owes one deposit, so every try pays under the same number. */
const depositNumber = (shop: Shop, store: Store) => `BZJ${shop.mall.id}${String(store.id).padStart(6, '0')}`

const checkUnpaid = (store: Store) => store.deposit && refuse('保证金已缴纳')

definePayable((sNo, { shop }) => {
  const store = shop.stores.find((each) => depositNumber(shop, each) === sNo)
  if (!store?.ownerId) return undefined
  checkUnpaid(store)
  return {
    sNo,
    userId: store.ownerId,
    due: shop.mall.storeDeposit,
    walletKind: 'deposit',
    settle: (_method, amount) => (store.deposit = { amount, paidAt: now(shop) }),
  }
})

export const storeDeposit = {
  'mch/promise/payment': (fields, context) => {
    const { shop } = context
    const user = signedIn(context)
    const store = byId(shop.stores, fields.mch_id)
    if (store?.ownerId !== user.id) refuse('店铺不存在')
    checkUnpaid(store)
    const amount = shop.mall.storeDeposit
    if (cents(fields.money) !== amount) refuse('保证金金额有误')

    const sNo = depositNumber(shop, store)
    if (fields.payType === 'wallet_pay') {
      checkPaymentPassword(shop, user, fields.pwd, TRY_AGAIN)
      if (user.balance < amount) refuse('余额不足', TRY_AGAIN)
      payFromWallet({ sNo, payment_money: fields.money }, context)
    }
    return ok({ orderNo: sNo, orderId: sNo.slice(3), total: Number(money(amount)) })
  },
} satisfies Area

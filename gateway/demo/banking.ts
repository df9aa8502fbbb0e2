import type { Shop } from '../records'
import { feeOn, type BankCard, type Withdrawal } from '../records/banking'
import type { WalletKind } from '../records/ledgers'
import { yuan } from '../records/values'
import { DAY, HOUR, now } from '../rules/clock'

// prettier-ignore
export const createBankCards = (): BankCard[] => [
  { id: 1, userId: 1, holder: '林知行', bank: '钱塘银行', branch: '西湖支行', number: '6200001234567802618' },
  { id: 2, storeId: 1, holder: '沈青岚', bank: '闽北农商银行', branch: '武夷山支行', number: '6200019876543210356', isDefault: true },
  { id: 3, storeId: 1, holder: '沈青岚', bank: '钱塘银行', branch: '龙井支行', number: '6200005550001234' },
  { id: 4, userId: 4, holder: '苏晚晴', bank: '太湖银行', branch: '姑苏支行', number: '6200024400817733' },
]

// prettier-ignore
const DEMO_LEDGER: [WalletKind, number][] = [
  ['topUp', 500], ['purchase', -296], ['refund', 45], ['withdrawal', -200], ['auctionRefund', 200], ['auctionDeposit', -200],
  ['cashback', 12.8], ['purchase', -128], ['topUp', 1000], ['cancellation', 59.9], ['purchase', -59.9], ['purchase', -33.8],
  ['grant', 100], ['topUp', 1000],
]

export function seedWallets(shop: Shop) {
  DEMO_LEDGER.forEach(([kind, amount], at) =>
    shop.walletLedger.push({ userId: 1, kind, amount: yuan(amount), at: now(shop) - (at + 1) * 53.37 * HOUR }),
  )

  function withdraw(cardId: number, sum: number, days: number, status: Withdrawal['status'], reason?: string) {
    const { userId, storeId, bank = '', number = '' } = shop.bankCards.find(({ id }) => id === cardId) ?? {}
    const amount = yuan(sum)
    const appliedAt = now(shop) - days * DAY
    const id = shop.withdrawals.length + 1
    const reviewedAt = status === 'pending' ? undefined : appliedAt + 5 * HOUR
    const fee = feeOn(amount)
    shop.withdrawals.push({ id, userId, storeId, amount, fee, bank, number, status, appliedAt, reviewedAt, reason })
    shop.walletLedger.push({ userId, storeId, kind: 'withdrawal', amount: -amount, at: appliedAt })
    if (reason && reviewedAt)
      shop.walletLedger.push({ userId, storeId, kind: 'withdrawalRefused', amount, at: reviewedAt })
  }
  shop.walletLedger.push({ userId: 4, kind: 'topUp', amount: yuan(300), at: now(shop) - 9 * DAY })
  withdraw(4, 300, 1, 'pending')
  withdraw(2, 2000, 12, 'paid')
  withdraw(3, 800, 6, 'refused', '开户支行与卡号不符')
  withdraw(2, 500, 1, 'pending')
}

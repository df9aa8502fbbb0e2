import type { WalletLedgerEntry } from '@/api/wallet'

// prettier-ignore
const LABELS = [
  '', '充值', '申请提现', '分享', '余额消费', '退款', '红包提现', '佣金', '管理佣金', '待定',
  '消费金', '系统扣款', '给好友转余额', '转入余额', '系统充值', '系统充积分', '系统充消费金', '系统扣积分', '系统扣消费金', '消费金解封',
  '抽奖中奖', '提现成功', '提现失败', '取消订单', '分享获取红包', '未知', '上交竞拍押金', '退竞拍押金', '售后（仅退款）', '售后（退货退款）',
  '会员返现',
]

const CREDITS = new Set([1, 5, 13, 14, 19, 20, 22, 23, 27, 30])
const WITHDRAWAL = 2
const UNKNOWN = 25

/** An entry as `LedgerRow` shows it. The server sends no sign: it follows from the kind. */
export function ledgerLine({ type, add_date, money }: WalletLedgerEntry) {
  const kind = Number(type ?? 0)
  const credit = CREDITS.has(kind)
  return {
    label: LABELS[kind] ?? LABELS[UNKNOWN],
    time: add_date,
    amount: `${credit ? '+' : '-'}${money ?? ''}`,
    quiet: !credit && kind !== WITHDRAWAL,
  }
}

/*
 * Shows a store's wallet entries, refunds and withdrawals, mostly grouped by day, and makes QR
 * codes for collecting payments. The ledger comes from walletEntries and is filtered by sign or
 * kind for each page. Withdrawals come from their own list, where only refused ones can be
 * deleted.
 */
import type { Withdrawal } from '../records/banking'
import { byId, cents, money, ok, pageOf, perShop, refuse, type Area, type Context, type Wire } from '../handlers'
import { maskedNumber, withdrawalsOf } from '../rules/banking'
import { dateTime } from '../rules/clock'
import { walletEntries } from '../rules/ledgers'
import { byDay, ownStore } from '../rules/merchants'
import { keepQrCode } from '../rules/posters'

/**
 * The order is part of the replies: withdrawalView sends the index, so paid is 1. The tabs of
 * Detail count one higher: tab 2 is paid, and tab 0 finds no state and so shows them all.
 */
const STATES = ['pending', 'paid', 'refused']

/** The store of each collection code; a code's id is its position from 1. */
const codes = perShop((): number[] => [])

const entriesOf = (context: Context, shop_id?: string) => walletEntries(context.shop, ownStore(context, shop_id))

type Entry = ReturnType<typeof entriesOf>[number]

/**
 * The sign moves into status: an entry of -500 cents gets status 2 and a price of 5 yuan.
 */
const entryDays = (entries: Entry[]) =>
  byDay(
    entries,
    ({ at }) => at,
    ({ name, sNo = '', amount, balanceAfter, at }) => ({
      type_name: name,
      remake: sNo,
      status: amount > 0 ? 1 : 2,
      price: money(Math.abs(amount)),
      account_money: money(balanceAfter),
      addtime: dateTime(at),
    }),
  )

const withdrawalView = ({ id, amount, fee, bank, number, status, appliedAt, reviewedAt, reason }: Withdrawal) => ({
  id,
  type_name: '提现',
  status: STATES.indexOf(status),
  money: money(amount),
  s_charge: money(fee),
  Bank_name: bank,
  Bank_card_number: maskedNumber(number),
  refuse: reason,
  addtime: dateTime(appliedAt),
  add_date: dateTime(appliedAt),
  examine_date: reviewedAt && status !== 'pending' ? dateTime(reviewedAt) : '',
})

const ownWithdrawal = (context: Context, { shop_id, id }: Wire<'app/mch/Withdrawal_details'>) =>
  byId(withdrawalsOf(context.shop, ownStore(context, shop_id)), id) ?? refuse('提现记录不存在')

function records({ shop_id, type, page }: Wire<'app/mch/account_details'>, context: Context) {
  // The comparison with 0 binds first, so type '1' keeps the entries above 0 and any other type
  // keeps the rest.
  const entries = entriesOf(context, shop_id).filter(({ amount }) => amount > 0 === (type === '1'))
  // These requests count pages from 0 and pageOf from 1, so page '0' is passed on as '1'.
  return ok({ list: entryDays(pageOf(entries, String(Number(page) + 1))) })
}

export const storeMoney = {
  'app/mch/Detail': ({ shop_id, type, tabIndex, page }, context) => {
    const refunds = entriesOf(context, shop_id).filter(({ kind }) => kind === 'refund')
    // Paging comes before grouping, so a page is a number of entries and one day may be split over
    // two pages.
    if (type === '1') return ok({ list: entryDays(pageOf(refunds, page)) })
    const state = STATES[Number(tabIndex) - 1]
    const all = withdrawalsOf(context.shop, ownStore(context, shop_id))
    const wanted = all.filter(({ status }) => !state || status === state)
    return ok({ list: byDay(pageOf(wanted, page), ({ appliedAt }) => appliedAt, withdrawalView) })
  },

  'app/mch/account_details': records,
  'app/mch/account_details_load': records,

  'app/mch/Withdrawal_details': (fields, context) => ok({ list: withdrawalView(ownWithdrawal(context, fields)) }),

  'app/mch/del_Withdrawal_details': (fields, context) => {
    const withdrawal = ownWithdrawal(context, fields)
    if (withdrawal.status !== 'refused') refuse('只能删除审核失败的记录')
    context.shop.withdrawals = context.shop.withdrawals.filter((each) => each !== withdrawal)
    return ok(undefined, '删除成功')
  },

  'app/mch/cashier': (fields, context) => {
    const store = ownStore(context, fields.shop_id)
    const amount = cents(fields.money)
    // Written as a negation so that NaN is refused along with zero and less.
    if (!(amount > 0)) refuse('请填写正确的收款金额')
    // push returns the new length, which is the code's position from 1: the first code gets id 1,
    // and refresh finds its store at index 0.
    const id = codes(context.shop).push(store.id)
    const picture = keepQrCode(context.shop, `${context.origin}/collect?id=${id}&money=${money(amount)}`)
    return ok({ id, code_url: picture.slice('/pic/'.length) })
  },

  'app/mch/refresh': ({ shop_id, id }, context) =>
    ownStore(context, shop_id).id === codes(context.shop)[Number(id) - 1]
      ? ok(undefined, '刷新成功')
      : refuse('收款码不存在'),

  'app/mch/collection_record': ({ shop_id, page, pagesize }, context) => {
    const collections = entriesOf(context, shop_id).filter(({ kind }) => kind === 'collection')
    const days = byDay(
      collections,
      ({ at }) => at,
      ({ payer, at, amount }) => ({
        sourceNickname: payer,
        time: dateTime(at),
        money: money(amount),
        status: 1,
        text: '收款成功',
      }),
    )
    // Grouping came first here, so a page is a number of days, unlike in Detail.
    return ok({ list: pageOf(days, page, pagesize).map(({ res }) => res) })
  },
} satisfies Area

import { describe, expect, test } from 'vitest'
import { splitQuery } from '@/platform/url'
import { BIDDING, CHECKOUT, destinationOf, DETAIL, entryButton, gradeBids, handOver, linkRecordOf } from './rules'
import { lowestBid, outcomeOf, secondsFormart, stageOf } from './rules'

describe.each([Number, String])('with marks made by %o', (as) => {
  test.each([
    [1, { is_pay: 1 }, BIDDING, { mark: '1' }, 0],
    [3, { is_pay: 1 }, CHECKOUT, {}, 1],
    [4, { is_pay: 1, is_buy: 0 }, '/pagesE/order/myOrder', {}, 2],
    [4, { is_buy: '1' }, BIDDING, { mark: '4' }, undefined],
    [0, { is_pay: '1' }, BIDDING, { mark: '0' }, undefined],
    [2, {}, BIDDING, { mark: '2' }, undefined],
    [5, {}, BIDDING, { mark: '5' }, undefined],
    [1, { is_promise: 1 }, DETAIL, { bid: JSON.stringify({ bindding_id: 7, type: as(1) }) }, undefined],
    [0, {}, DETAIL, { bid: JSON.stringify({ bindding_id: 7, type: as(0) }) }, undefined],
  ])('a tap on mark %i with %j leads to %s', (mark, row, path, query, notice) => {
    const destination = destinationOf({ id: 7, mark: as(mark), ...row })
    expect([splitQuery(destination.route), destination.notice]).toEqual([{ path, query }, notice])
  })

  test.each([
    [1, 1, 0, 0, 1],
    [1, 1, 1, 1, 1],
    [1, 2, 0, 1, 2],
    [0, 1, 1, 0, 0],
    ['', 3, 1, 0, 0],
  ])('tab %j hands over mark %i with deposit %i as %i and %i', (tab, mark, is_promise, promise, status) => {
    const { bindding_num, bind_promise, bind_status } = handOver({ id: 7, mark: as(mark), is_promise }, tab)
    expect([bindding_num, bind_promise, Number(bind_status)]).toEqual([7, promise, status])
  })

  test.each([
    [0, 1, false, { label: '未开拍', look: 'grey', dead: true }],
    [1, 0, false, { label: '未开拍', look: 'grey', dead: true }],
    [1, 1, false, { label: '进入出价', look: 'active' }],
    [2, 1, true, { label: '进入出价', look: 'grey' }],
    [2, 2, true, undefined],
  ])('the entry button in mode %i at status %i', (mode, status, spent, button) => {
    expect(entryButton(as(mode), as(status), spent)).toEqual(button)
  })

  test.each([
    [1, {}, 0, '正在进行中|出价|active', false],
    [1, {}, 4, '正在进行中|4 s后继续竞拍|active', false],
    [2, {}, 4, '已结束|出价|grey|won', true],
    [3, {}, 0, '待付款|出价|grey|won|order', false],
    [3, { trade_no: 'JP1' }, 0, '已流拍|出价|grey|won', false],
    [3, { endtime: '2020-01-01 00:00:00' }, 0, '待付款|出价|grey|won|order', false],
    [4, { is_buy: '0' }, 0, '待付款|出价|grey|won|payment', true],
    [4, { is_buy: 1 }, 0, '已完成|出价|grey|won', true],
    [5, {}, 0, '|出价|grey|failed', false],
  ])('the bidding page at mark %i with %j, %i s before the next bid', (mark, lot, wait, shown, highlighted) => {
    const { label, button, won, failed, due } = stageOf({ ...lot, mark: as(mark) }, wait)
    const more = [won && 'won', failed && 'failed', due].filter(Boolean)
    expect([label, button.label, button.look, ...more].join('|')).toBe(shown)
    expect(gradeBids([{}, {}], as(mark))).toEqual([
      { grade: '领先', win: highlighted },
      { grade: '出局', win: false },
    ])
  })

  test.each([
    [0, {}, 'T 结束||', false],
    [1, {}, '||', false],
    [2, {}, 'T 结束|竞拍失败|', false],
    [3, { is_buy: 0 }, 'T 结束|竞拍成功|', true],
    [3, { is_buy: 0, trade_no: 'JP1' }, 'T 结束|已流拍|未及时付款，商品已流拍', true],
    [4, { is_buy: '0' }, 'T 结束|竞拍成功|竞拍成功24小时内未付款商品将流拍', true],
    [4, { is_buy: 1 }, 'T 结束|竞拍成功|', true],
    [4, {}, '|竞拍成功|', true],
    [5, {}, 'T 结束|已流拍|未达到竞拍人数，商品已流拍', false],
  ])('an own auction at mark %i with %j', (mark, row, shown, hasButton) => {
    const { ended, result, hint, order } = outcomeOf({ id: 7, mark: as(mark), endtime: 'T', ...row })
    expect([`${ended}|${result}|${hint}`, order]).toEqual([shown, hasButton])
  })
})

test.each([
  [{ bid: '{"bindding_id":3,"type":1}', isfx: 'true' }, '{"bindding_id":3,"type":1}'],
  [{ bindding_id: '3', type: '0', isfx: 'true' }, '{"isfx":"true","type":"0","mark":"0","bindding_id":"3"}'],
  [{ type: '1' }, '{"type":"1","mark":"1","bindding_id":9}'],
  [{ bid: '{"bindding_id":3' }, undefined],
  [{ bid: '{"bindding_id":{}}' }, undefined],
])('the link record of %j', (query, text) => expect(JSON.stringify(linkRecordOf(query, 9))).toBe(text))

test('the lowest bid is exact', () => expect(lowestBid({ current_price: 100.1, add_price: '0.2' })).toBe(10030))

test('the time left drops leading parts only', () => {
  const texts = ['00', '09', '01:05', '02:00:05', '1天00:00:01', '1天01:01:01']
  expect([0, 9, 65, 7205, 86_401, 90_061].map(secondsFormart)).toEqual(texts)
})

import { describe, expect, it } from 'vitest'
import { typedAmount } from '@/common/money'
import { isCardNumber, isHolderName, isIssuerPrefix } from './bankCards'
import { ledgerLine } from './ledger'
import { amountProblem, availableOf, mostOf } from './withdrawal'

it.each([
  [0, '', '-5.00', true],
  [2, '申请提现', '-5.00', false],
  ['22', '提现失败', '+5.00', false],
  [28, '售后（仅退款）', '-5.00', true],
  [30, '会员返现', '+5.00', false],
  [31, '未知', '-5.00', true],
])('a ledger entry of kind %s is "%s" %s', (type, label, amount, quiet) => {
  expect(ledgerLine({ type, money: '5.00' })).toMatchObject({ label, amount, quiet })
})

it.each([
  ['12.346', '12.35'],
  ['1.005', '1.01'],
  ['12.34', '12.34'],
  ['12.', '12.'],
  ['-3', '3'],
])('typing %s leaves %s', (typed, left) => expect(typedAmount(typed)).toBe(left))

describe('a withdrawal', () => {
  const limits = { min_amount: '10.00', max_amount: '100.00' }

  it.each([
    [{ total: 120, money: 80 }, true, 120],
    [{ total: 0, money: 80 }, true, 0],
    [{ money: 80 }, true, 80],
    [{ total: 120, money: 80 }, false, 80],
  ])('from %j, for a store: %s, has %s to take', (info, ofStore, available) => {
    expect(availableOf(info, ofStore)).toBe(available)
  })

  it('of everything stops at the maximum, compared as numbers', () => {
    expect([mostOf('80.00', limits), mostOf('1000.00', limits), mostOf(80, {})]).toEqual(['80.00', '100.00', '80'])
  })

  it.each([
    ['', '提现金额需大于 10 元,请重新输入!'],
    ['9.99', '提现金额需大于 10 元,请重新输入!'],
    ['10', undefined],
    ['80', undefined],
    ['80.01', '提现金额不能大于总金额，请重新输入!'],
    ['100.01', '提现金额不能大于最大提现金额，请重新输入!'],
  ])('of "%s" out of 80 is told: %s', (amount, problem) => expect(amountProblem(amount, '80.00', limits)).toBe(problem))
})

it.each([
  [
    isHolderName,
    ['林行', '欧阳知行林知行远', '阿依努尔·买买提', '阿卜杜热合曼·阿卜杜热西提'],
    ['林', '林 行', '林x', '欧阳知行林知行远舟', '林·', '·林行'],
  ],
  [isIssuerPrefix, ['620000'], ['020000', '62000', '6200001']],
  [
    isCardNumber,
    ['6'.repeat(16), '9'.repeat(21), `${'6'.repeat(16)}x`],
    ['6'.repeat(15), `0${'6'.repeat(15)}`, '6'.repeat(22), '6200 0012 3456 7802'],
  ],
])('%o tells good from bad', (check, good, bad) => expect([...good, ...bad].filter(check)).toEqual(good))

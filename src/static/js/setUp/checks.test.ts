/*
 * Checks which problem each password form reports first, with undefined for a form that has none.
 * Some rows break two rules at once and so fix the order of the checks.
 */
import { expect, test } from 'vitest'
import { firstPaymentPasswordProblem, loginPasswordProblem, newPaymentPasswordProblem } from './checks'

const CODE = '123456'
const INCOMPLETE = '请填写正确信息！'
const DIFFERENT = '两次密码输入不一致！'
const LOGIN_RULE = '请输入6-15位数字或字母密码！'

// Fifteen characters pass and sixteen do not. 'abc 123' against 'other' breaks both the rule and
// the match, and the rule wins.
test.each([
  [CODE, 'Abc123xyZ', 'Abc123xyZ', undefined],
  [CODE, '1'.repeat(15), '1'.repeat(15), undefined],
  [CODE, '1'.repeat(16), '1'.repeat(16), LOGIN_RULE],
  [CODE, 'abc12', 'abc12', LOGIN_RULE],
  [CODE, 'abc 123', 'other', LOGIN_RULE],
  [CODE, 'abc123', 'abc124', DIFFERENT],
  [CODE, 'abc', '', INCOMPLETE],
  ['12345', 'abc123', 'abc123', INCOMPLETE],
])('login password: code %s, "%s" and "%s": %s', (code, password, confirmation, problem) => {
  expect(loginPasswordProblem(code, password, confirmation)).toBe(problem)
})

// '123' and '124' are too short as well, but the difference is told first.
test.each([
  ['000000', '000000', undefined],
  ['123456', '', '支付密码全部由数字组成！'],
  ['123', '124', DIFFERENT],
  ['123', '123', '请设置六位数密码！'],
])('first payment password: "%s" and "%s": %s', (password, confirmation, problem) => {
  expect(firstPaymentPasswordProblem(password, confirmation)).toBe(problem)
})

// Here the format comes before the match, so the same pair gets the six-digit text.
test.each([
  [CODE, '654321', '654321', undefined],
  ['', '654321', '654321', INCOMPLETE],
  [CODE, '123', '124', '请输入6位数字密码'],
  [CODE, '654321', '654320', DIFFERENT],
])('new payment password: code %s, "%s" and "%s": %s', (code, password, confirmation, problem) => {
  expect(newPaymentPasswordProblem(code, password, confirmation)).toBe(problem)
})

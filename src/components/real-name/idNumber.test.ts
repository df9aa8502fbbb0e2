/*
 * Checks which message a typed ID number gets, and how a stored one is masked.
 */
import { expect, test } from 'vitest'
import { idProblem, maskIdNo } from './idNumber'

const MALFORMED = '请输入正确的身份证号码'

// "8 3" loses its blank and then begins like a residence permit, which is tested before the full
// form, so its short length is not what gets reported.
test.each([
  ['330106198806180011', undefined],
  ['33010620001231001x', undefined],
  ['', '请输入身份证号'],
  ['33010619880618001', MALFORMED],
  ['030106198806180011', MALFORMED],
  ['330106178806180011', MALFORMED],
  ['330106198813180011', MALFORMED],
  ['330106198806000011', MALFORMED],
  ['330106198806320011', MALFORMED],
  ['3301061988061800X1', MALFORMED],
  ['810000198806180011', '您好，根据海关要求，需提供內地居民身份证进行实名认证'],
  ['8 3', '您好，根据海关要求，需提供內地居民身份证进行实名认证'],
])('the ID number "%s": %s', (typed, problem) => {
  expect(idProblem(typed)).toBe(problem)
})

// The asterisks number 12 even for seven characters.
test('only the ends of an ID number are shown', () => {
  expect(['33010619880618001X', '1234567', '123456'].map(maskIdNo)).toEqual([
    '330************01X',
    '123************567',
    '123456',
  ])
})

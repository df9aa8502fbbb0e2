import { expect, it } from 'vitest'
import { feedback } from '@/platform/feedback'
import type { Page } from '@/platform/pages'
import { PhoneError } from '@/platform/phone'
import { recordingPhone } from '@/testing'
import { shibieImg, tvn_money } from './distribution_center'

it.each([
  ['5', '10.00', 500, '0.00', '提现金额需大于 10 元,请重新输入!'],
  ['', 10, 500, '0.00', '提现金额需大于 10 元,请重新输入!'],
  ['1000', '10', '500.00', '0.00', '提现金额不能大于总金额，请重新输入!'],
  ['90.5', '10', '500.00', '90.5', ''],
  ['9000', undefined, '', '9000', ''],
  ['1.2.3', 10, 500, '1.2.3', ''],
])('leaves "%s" between %s and %s as "%s"', (put_mon, min_amount, max_amount, left, told) => {
  feedback.toast = ''
  const page = { put_mon, min_amount, max_amount, problem: '' }
  tvn_money(page)
  expect([page.put_mon, feedback.toast]).toEqual([left, told])
})

it('downloads the poster until it has a copy, and says nothing of a closed share sheet', async () => {
  const phone = recordingPhone()
  phone.downloadImage.mockRejectedValueOnce(new PhoneError('failed', '下载失败')).mockResolvedValue('blob:copy')
  phone.shareImage.mockRejectedValue(new PhoneError('cancelled'))
  const page = { ewmImg: 'https://pic.test/1', tempFilePath: '', fastTap: true, $page: { isTop: true } as Page }
  for (let press = 0; press < 3; press++) await shibieImg(page)
  expect(phone.downloadImage).toHaveBeenCalledTimes(2)
  expect(phone.shareImage.mock.calls).toEqual([['blob:copy'], ['blob:copy']])
  expect(feedback.toast).toBe('下载失败')
})

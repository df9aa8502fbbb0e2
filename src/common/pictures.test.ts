import { expect, it } from 'vitest'
import { feedback } from '@/platform/feedback'
import { PhoneError } from '@/platform/phone'
import { recordingPhone } from '@/testing'
import { pickImages } from './pictures'

it.each([
  [new PhoneError('denied', '请在系统设置中开启'), '请在系统设置中开启'],
  [new PhoneError('failed', '操作失败'), '无法打开相机或相册'],
])('a camera or album that is %s tells what helps', async (error, text) => {
  recordingPhone().chooseImages.mockRejectedValue(error)
  expect(await pickImages(1)).toEqual([])
  expect(feedback.toast).toBe(text)
})

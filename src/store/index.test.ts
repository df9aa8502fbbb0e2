import { flushPromises } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { feedback } from '@/platform/feedback'
import { PhoneError } from '@/platform/phone'
import { storage } from '@/platform/storage'
import { recordingPhone } from '@/testing'
import { store } from '.'

it.each([1, 0] as const)('explains a permission while Android asks, and records the answer %i', async (answer) => {
  recordingPhone().requestPermission.mockResolvedValue(answer)
  const result = store.requestPermissions('CAMERA')
  expect(store.permissionNotice?.title).toBe('摄像头权限使用说明')
  expect([await result, store.CAMERA, store.permissionNotice]).toEqual([answer, answer === 1, null])
})

it.each([
  [async () => -1 as const, -1],
  [() => Promise.reject(new PhoneError('failed', '出错', 5)), { code: 5, message: '出错' }],
])('leads to the settings when asking is of no use (%#)', async (ask, result) => {
  const phone = recordingPhone()
  phone.requestPermission.mockImplementation(ask)
  expect(await store.requestPermissions('WRITE_EXTERNAL_STORAGE')).toEqual(result)
  feedback.modals[0]?.finish({ confirm: true, content: '' })
  await flushPromises()
  expect(phone.openAppSettings).toHaveBeenCalledOnce()
  expect(store.permissionNotice).toBeNull()
})

it('asks nothing on iOS', async () => {
  const phone = recordingPhone()
  store.isIos = true
  expect([await store.requestPermissions('CAMERA'), store.CAMERA]).toEqual([1, false])
  expect(phone.requestPermission).not.toHaveBeenCalled()
})

it("adds a line to what another tab has made of a visitor's cart", () => {
  store.rememberCartLine(1)
  storage.set('nCart', [2])
  store.rememberCartLine(3)
  expect(storage.get('nCart')).toEqual([2, 3])
})

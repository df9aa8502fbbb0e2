/*
 * Checks `pickImages` with a recorded phone and a replaced `shrink`: which message a failure
 * gives, when the form is covered, and which path each picture ends up with.
 */
import { expect, it, vi } from 'vitest'
import * as blobs from '@/platform/blobs'
import { feedback } from '@/platform/feedback'
import { PhoneError, type ChosenImage } from '@/platform/phone'
import { deferred, recordingPhone } from '@/testing'
import { pickImages } from './pictures'

// A denied permission keeps its own text, which says what to do; a general failure gets the
// fallback of `pickImages`.
it.each([
  [new PhoneError('denied', '请在系统设置中开启'), '请在系统设置中开启'],
  [new PhoneError('failed', '操作失败'), '无法打开相机或相册'],
])('a camera or album that is %s tells what helps', async (error, text) => {
  recordingPhone().chooseImages.mockRejectedValue(error)
  expect(await pickImages(1)).toEqual([])
  expect(feedback.toast).toBe(text)
})

it('covers the form while the copies are made, but not the chooser', async () => {
  const choice = deferred<ChosenImage[]>()
  const copy = deferred<Blob>()
  recordingPhone().chooseImages.mockReturnValue(choice.promise)
  vi.spyOn(blobs, 'shrink').mockReturnValue(copy.promise)
  const paths = pickImages(9)
  expect(feedback.loading).toBeUndefined()
  // Only 'a' waits for `shrink`; 'b' is marked `uncopied` and keeps its path.
  choice.resolve([{ path: 'a' }, { path: 'b', uncopied: true }])
  await vi.waitFor(() => expect(feedback.loading).toEqual({ title: '请稍后', mask: true }))
  copy.resolve(new Blob())
  expect(await paths).toEqual([expect.stringMatching(/^blob:/), 'b'])
  expect(feedback.loading).toBeUndefined()
})

it('takes the thumbnail of a photo that cannot be read, or else the photo as it is', async () => {
  recordingPhone().chooseImages.mockResolvedValue([{ path: 'a.heic', thumbnail: 'data:' }, { path: 'b.heic' }])
  // For 'a.heic' the photo fails and the thumbnail succeeds. 'b.heic' has no thumbnail, so its own
  // path is returned.
  vi.spyOn(blobs, 'shrink').mockImplementation(async (address) => {
    if (address !== 'data:') throw new Error()
    return new Blob()
  })
  expect(await pickImages(9)).toEqual([expect.stringMatching(/^blob:/), 'b.heic'])
})

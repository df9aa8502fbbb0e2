/*
 * Drives the region, column and time range pickers and the confirm mask through their buttons and
 * compares what they emit. The first three are confirmed without a turn that counts, so the result
 * shows the position at which they opened.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import maskM from '@/components/popups/maskM.vue'
import ColumnPicker from './ColumnPicker.vue'
import RegionPicker from './RegionPicker.vue'
import { positionsOf } from './regions'
import TimeRangePicker from './TimeRangePicker.vue'

it('opens the region picker at a known region and confirms its label once', async () => {
  // 北京市 is no city of 浙江省, so its position is -1 and the whole label is refused rather than
  // matched in part.
  expect(positionsOf('浙江省-北京市-西湖区')).toBeUndefined()
  const picker = mount(RegionPicker, { props: { pickerValueDefault: positionsOf('浙江省-杭州市-西湖区') } })
  picker.vm.show()
  await flushPromises()
  await picker.get('.van-picker__confirm').trigger('click')
  // The second click comes before the picker has settled and must not add an event.
  await picker.get('.van-picker__confirm').trigger('click')
  await flushPromises()
  expect(picker.emitted('onConfirm')).toMatchObject([[{ label: '浙江省-杭州市-西湖区' }]])
})

it('opens at what is chosen, also after it was turned and left', async () => {
  const options = ['件', '盒', '箱'].map((name) => ({ name }))
  const picker = mount(ColumnPicker, { props: { show: true, options, chosen: 1 } })
  await flushPromises()
  // Turns to 箱 and closes without confirming; reopening has to drop this and return to `chosen`,
  // position 1.
  await picker.findAll('li')[2]!.trigger('click')
  await picker.setProps({ show: false })
  await picker.setProps({ show: true })
  await flushPromises()
  await picker.get('.van-picker__confirm').trigger('click')
  expect(picker.emitted('confirm')).toEqual([[1]])
})

// A one-digit hour is filled up to 08, and an empty text opens both ends at midnight.
it.each([
  ['8:30~18:05', ['08:30', '18:05']],
  ['', ['00:00', '00:00']],
])('opens the time range "%s"', async (text, range) => {
  const picker = mount(TimeRangePicker)
  picker.vm.show(text)
  await flushPromises()
  await picker.get('.van-picker__confirm').trigger('click')
  await flushPromises()
  expect(picker.emitted('onConfirm')).toEqual([[range]])
})

it.each([
  ['cancel', '取消'],
  ['confirm', '确认'],
])('the confirm mask reports its %s button by the label alone', async (button, label) => {
  const mask = mount(maskM, { props: { display: true, content: '请先添加手机号' } })
  await mask.get(`.van-dialog__${button}`).trigger('click')
  expect(mask.emitted('mask_value')).toEqual([[label]])
})

/*
 * Mounts the whole chooser and works it as a shopper would, by button label and quantity field,
 * while `initData` plays the host that loads a product. The tests follow three things that depend
 * on each other: the marked values, the quantity, and the stock and price shown. The exposed
 * fields are read for state, the `confirm` event for what reaches the host.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { bootstrap } from '@/bootstrap'
import { feedback } from '@/platform/feedback'
import { pageKey, type Page } from '@/platform/pages/page'
import skus from '.'

/**
 * The stocks add up to 54, the figure shown while nothing is chosen; 灰 is there to be refused.
 */
const skuBeanList = [
  { 颜色: '红', SkuID: 1, Price: 12.5, Pic: 'red.png', Stock: 4 },
  { 颜色: '蓝', SkuID: 2, Price: 15, Pic: 'blue.png', Stock: 50 },
  { 颜色: '灰', SkuID: 3, Price: 15, Pic: 'grey.png', Stock: 0 },
]

async function openSheet(props: InstanceType<typeof skus>['$props'] = {}) {
  // The sheet is mounted without a page around it, so a page on top is provided by hand.
  const sheet = mount(skus, {
    props,
    global: { plugins: [bootstrap], provide: { [pageKey]: { isTop: true } as Page } },
  })
  // The product is loaded before the sheet is shown, so `openSheet` starts each test with nothing
  // chosen.
  sheet.vm.initData({ imgurl: 'cover.png', num: '54', price: '12.50-15.00', skuBeanList })
  sheet.vm._mask_display()
  await flushPromises()
  const tap = async (...names: string[]) => {
    for (const name of names) {
      // Searched again for each name, because a tap can redraw the buttons. An `aria-label` goes
      // before the text, which is how 增加 and 关闭 are found.
      const buttons = sheet.findAll('button')
      await buttons.find((button) => (button.attributes('aria-label') ?? button.text()) === name)!.trigger('click')
    }
  }
  return { sheet, tap, field: sheet.get('input') }
}

it('shows the choice, lowers the quantity to its stock, and confirms once', async () => {
  const { sheet, tap, field } = await openSheet()
  expect(sheet.text()).toContain('￥12.50-15.00库存54')
  await field.setValue('6')
  await tap('灰')
  expect(feedback.toast).toBe('库存不足，请选择其它!')
  // 红 has 4, so the typed 6 falls to 4 and 增加 cannot raise it again.
  await tap('红', '增加')
  expect(sheet.text()).toContain('￥12.50库存4')
  await tap('确认', '确认')
  expect(sheet.emitted('confirm')).toMatchObject([[{ haveSkuBean: { cid: 1 }, numb: 4, num: 4, imgurl: 'red.png' }]])
})

it('keeps the marked values over closing, until a second tap or the next product clears them', async () => {
  const { sheet, tap } = await openSheet()
  await tap('蓝', '关闭')
  sheet.vm._mask_display()
  expect(sheet.vm.haveSkuBean).toMatchObject({ cid: 2 })
  await tap('蓝')
  expect(sheet.vm).toMatchObject({ haveSkuBean: '', num: 50, price: 15 })
  await tap('蓝', '增加', '关闭')
  // The same call clears choice and quantity here because the sheet is closed; under an open sheet
  // it keeps them.
  sheet.vm.initData({ skuBeanList })
  expect(sheet.vm).toMatchObject({ haveSkuBean: '', numb: 1, num: 54 })
})

it('leaves the choice alone when the product is loaded again under the open sheet', async () => {
  const { sheet, tap } = await openSheet()
  await tap('蓝', '增加', '增加')
  // 蓝 is still offered, so it stays chosen with its new price and stock, and the quantity of 3
  // fits into 9.
  sheet.vm.initData({ skuBeanList: [{ ...skuBeanList[1]!, Price: 18, Stock: 9 }] })
  expect(sheet.vm).toMatchObject({ haveSkuBean: { cid: 2 }, numb: 3, num: 9, price: 18 })
  // 蓝 is gone, so the choice is dropped, but the quantity stays and the stock is that of the one
  // row left.
  sheet.vm.initData({ skuBeanList: skuBeanList.slice(0, 1) })
  expect(sheet.vm).toMatchObject({ haveSkuBean: '', numb: 3, num: 4 })
  await tap('红')
  // 红 still has a row but no stock, which also drops the choice; the 50 left are those of 蓝.
  sheet.vm.initData({ skuBeanList: [{ ...skuBeanList[0]!, Stock: 0 }, skuBeanList[1]!] })
  expect(sheet.vm).toMatchObject({ haveSkuBean: '', numb: 3, num: 50 })
  // A row without attributes is chosen by itself, and its stock of 2 cuts the quantity from 3.
  sheet.vm.initData({ skuBeanList: [{ SkuID: 4, Price: 9, Pic: '', Stock: 2 }] })
  expect(sheet.vm).toMatchObject({ haveSkuBean: { cid: 4 }, numb: 2, num: 2 })
})

it.each([
  [{ type: 'MS', buyNum: '3' }, 3],
  [{ type: 'JF' }, 1],
] as const)('%o stops at %i, also for a number typed without leaving the field', async (props, limit) => {
  const { sheet, tap, field } = await openSheet(props)
  // Starting from 1, the third tap passes the limit of 3; with a limit of 1 the first already
  // does.
  await tap('蓝', '增加', '增加', '增加')
  expect([field.element.value, feedback.toast]).toEqual([String(limit), '数量已经达到上限了哦！'])
  await field.setValue('9')
  await tap('确认')
  expect(sheet.emitted('confirm')).toMatchObject([[{ numb: limit }]])
})

it('stops at 200 of a larger stock', async () => {
  const { sheet, tap, field } = await openSheet()
  sheet.vm.initData({ skuBeanList: [{ ...skuBeanList[0]!, Stock: 800 }] })
  // The first tap reaches 200 and the second is refused, although 800 are in stock.
  await field.setValue('199')
  await tap('增加', '增加')
  expect([field.element.value, feedback.toast]).toEqual(['200', '数量已经达到上限了哦！'])
})

it('shows points beside the price, which may be nothing, and no stock', async () => {
  const { sheet, tap } = await openSheet({ type: 'JF', integral: '800', isStock: false })
  await tap('红')
  expect(sheet.get('.head').text()).toBe('￥12.50+800')
  // A price of 0.00 is written as 0 and not left out beside the points.
  sheet.vm.initData({ price: '0.00' })
  await flushPromises()
  expect(sheet.get('.head').text()).toBe('￥0+800')
})

it('answers an emptied field with 1 and waits for another confirmation', async () => {
  const { sheet, tap, field } = await openSheet()
  await field.setValue('')
  // This tap only puts the 1 into the field, so the shopper sees the quantity before anything is
  // emitted.
  await tap('确认')
  expect([field.element.value, sheet.emitted('confirm')]).toEqual(['1', undefined])
})

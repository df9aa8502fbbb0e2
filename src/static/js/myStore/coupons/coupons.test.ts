/*
 * Exercises the functions behind a coupon's category tree, goods picker and form, with plain
 * records in place of a page or a server. Categories and goods are written as short strings of
 * ids, which small helpers expand into records or join back, to keep the tables of cases readable.
 * The form cases start from one valid coupon and change the fields they are about.
 */
import { describe, expect, it } from 'vitest'
import { categoryTree, tickedNodes, toggleCategory } from './categoryTree'
import { chosenGoods, couponFields, couponForm, couponProblem, isSameCoupon, nothingChosen } from './form'
import { afterLoad, afterRemoval, allToggled, confirmed, goodsOfCoupon } from './goodsChoice'

describe('the category tree', () => {
  // An id begins with its parent's. 99 has no parent, and 1111 lies on the fourth level.
  const ids = [1, 2, 11, 12, 13, 111, 112, 121, 1111, 99]
  // The level is the id's length less one, so 112 gets level 2 and parent 11, while 1111 gets
  // level 3, where the tree ends. 99 asks for a parent 9 that no record has.
  const roots = categoryTree(ids.map((id) => ({ id, level: String(id).length - 1, pId: String(id).slice(0, -1) })))
  const inOrder = (ticked: string[]) =>
    tickedNodes(roots, ticked)
      .map(({ id }) => id)
      .join(' ')

  // In the fourth case 112 joins 111, which completes 11 and ticks it, but 1 stays unticked
  // because 12 and 13 are. The last case shows that ticked ids outside the tree are not listed,
  // and that the result follows the tree, not the order of ticking.
  it.each([
    ['', '1', '1 11 111 112 12 121 13'],
    ['1 11 111 112 12 121 13', '112', '111 12 121 13'],
    ['1 11 111 112 12 121 13 2', '1', '2'],
    ['111', '112', '11 111 112'],
    ['111', '11', '11 111 112'],
    ['11 111 112 12 121', '13', '1 11 111 112 12 121 13'],
    ['99 1111 13', '2', '13 2'],
  ])('with "%s" ticked, a tap on %s leaves "%s"', (before, tap, after) => {
    const [root, tapped] = [tap[0]!, tap].map((id) => tickedNodes(roots, [id])[0]!)
    expect(inOrder(toggleCategory(before.split(' '), root!, tapped!))).toBe(after)
  })
})

describe('the goods picker', () => {
  const list = (ids: string) => [...ids].map((id) => ({ id }))
  const choice = (shown: string, ticked: string, selected: string) => ({
    shown: list(shown),
    ticked: list(ticked),
    selected: list(selected),
  })

  it('loses nothing to a load, takes its fresh records, and leaves unticked what was', () => {
    const fresh = { id: 1, price: '9.00' }
    expect(afterLoad(choice('', '31', '12'), [fresh])).toEqual({
      shown: [fresh],
      selected: [fresh, { id: '2' }],
      ticked: [{ id: '3' }, fresh],
    })
  })

  // The ticks become exactly the shown goods, so 9 is dropped in the first case. In the second
  // even 9 is cleared, though it is not shown.
  it.each([
    ['9', '12', '12'],
    ['912', '12', ''],
    ['9', '', ''],
  ])('"全选" with %s ticked and "%s" shown ticks "%s"', (ticked, shown, after) =>
    expect(allToggled(list(ticked), list(shown))).toEqual(list(after)),
  )

  it('confirms the ticks of earlier searches too', () =>
    expect(confirmed(choice('123', '391', ''))).toEqual(list('913')))

  // 9 goes as well, since the ticks are reset to what remains selected.
  it('unticks what is removed', () =>
    expect(afterRemoval(choice('', '129', '12'), list('1'))).toEqual(choice('', '2', '2')))

  // In the last case taking out the known title leaves 甲, 丙 and 小号 for goods 1 and 3. Each takes
  // one piece, and the last takes all the rest, hence "丙,小号".
  it.each([
    ['甲,乙,丙', [], ['甲', '乙', '丙']],
    ['甲,大号,乙,丙', [{ id: 1, product_title: '甲,大号' }], ['甲,大号', '乙', '丙']],
    ['甲,乙,丙,小号', [{ id: 2, product_title: '乙' }], ['甲', '乙', '丙,小号']],
  ])('shares the titles "%s" among the goods of an edited coupon', (titles, known, each) => {
    const goods = goodsOfCoupon('1,2,3', titles, known)
    expect(goods.map(({ product_title }) => product_title)).toEqual(each)
    expect(chosenGoods(goods)).toEqual({ ids: '1,2,3', names: titles })
  })
})

describe('the form', () => {
  const terms = {
    name: '券',
    circulation: 10,
    money: 5,
    discount: 8,
    z_money: 0,
    start_time: 'a',
    end_time: 'b',
    limitCount: 1,
  }
  const form = couponForm({
    ...terms,
    activity_type: '2',
    coupon_type: [{ name: '满减券', value: 2 }],
    type: 2,
    product_id: 7,
    product_name: '茶',
  })

  // Where several fields fail, the earliest check decides: with both amounts empty, the face value
  // is named. Kind 3 ignores the empty face value and asks for the discount.
  it.each([
    [{}, undefined],
    [{ kind: undefined, name: '' }, '请选择优惠券类型'],
    [{ money: '', z_money: '' }, '请输入优惠券面值'],
    [{ kind: { name: '', value: 3 }, money: '', discount: '' }, '请输入优惠券折扣值'],
    [{ ...nothingChosen(), start_time: '' }, '请选择指定商品'],
    [{ scope: 3 }, '请选择指定分类'],
    [{ end_time: '', limitCount: '' }, '请选择结束时间'],
  ])('with %j says %s', (change, problem) => expect(couponProblem({ ...form, ...change })).toBe(problem))

  it('knows an issued coupon by its figures too, since a store may issue several under one name', () => {
    // "5.00" equals the form's 5 once both are in cents. The discount of 0 is not compared,
    // because a coupon of kind 2 sends none.
    const issued = { id: 1, ...terms, money: '5.00', discount: 0, z_money: '0.00' }
    const fields = couponFields(form)
    const likes = [
      issued,
      { ...issued, money: '20.00' },
      { ...issued, z_money: '99.00' },
      { ...issued, circulation: 9 },
    ]
    expect(likes.map((coupon) => isSameCoupon(coupon, fields))).toEqual([true, false, false, false])
  })

  it.each([
    [2, '5', ''],
    [3, '', '8'],
    [1, '', ''],
  ])('sends only the worth that kind %i asks for', (value, money, discount) =>
    expect(couponFields({ ...form, kind: { name: '', value }, Instructions: 'null' })).toMatchObject({
      activity_type: value,
      money,
      discount,
      menu_list: '茶',
      class_list: '',
      Instructions: '',
    }),
  )
})

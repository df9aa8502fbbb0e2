/*
 * Runs the rules of the product pages on small hand-made records and compares their results,
 * largely through tables of cases. Taps on attribute values are turned into groups and then into
 * SKU rows; the draft tests reuse this to build a product as it was loaded, edited here and
 * changed by others. Functions are called directly, except for a save in doubt, which mounts the
 * pages and plays the server's answers in order.
 */
import { describe, expect, it } from 'vitest'
import type { AttrGroup, Mark, SkuTableRow, StockRow } from '@/api/products'
import { holdsAll, toggled } from '@/common/selection'
import { currentPage } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { fakeServer, mountPages } from '@/testing'
import { createEditor, Tolvane_Check } from '../uploadPro'
import { laidOver } from './changes'
import { crumbsAfter, crumbsOver, type Crumb } from './crumbs'
import {
  createDraft,
  loadedProduct,
  newProduct,
  problemOf,
  submission,
  templateChoice,
  type ProductDraft,
} from './draft'
import { typedFigure } from './figures'
import { allToggled, stillListed } from './selection'
import { answeredLists, rebuild, remember, startsAgain, withoutName, withValue, type KnownRows } from './skuTable'
import { isChanged, stockChange, takesTooMany, withTyped } from './stock'

/**
 * The texts differ from one another, so a figure in the wrong column would show. A sj of '2' marks
 * an untouched row in the tests below.
 */
const DEFAULTS = { cbj: '1', yj: '3', sj: '2', kucun: '9' }

/** "a1" selects that value of attribute "a", "-a1" takes it out. */
const groupsAfter = (taps: string) =>
  taps
    .split(' ')
    .reduce<AttrGroup[]>((groups, tap) => withValue(groups, tap.slice(-2, -1), tap.slice(-2), tap[0] !== '-'), [])

const combinations = (rows: SkuTableRow[]) =>
  rows.map((row) => row.attr_list.map((cell) => cell.attr_name).join('')).join(' ')

describe('the SKU table', () => {
  // The attribute tapped first becomes the first column, and the last column varies fastest.
  // Taking out an attribute's last value drops its column, so after a1 b1 -a1 a1 the a stands
  // behind b: b1a1.
  it.each([
    ['a1 a2 b1 b2 b3', 'a1b1 a1b2 a1b3 a2b1 a2b2 a2b3'],
    ['b1 a1 a2 b2', 'b1a1 b1a2 b2a1 b2a2'],
    ['a2 a1 b1 -b1', 'a2 a1'],
    ['a1 b1 -a1 a1', 'b1a1'],
    ['a1 -a1', ''],
  ])('after the taps %s has the rows "%s"', (taps, rows) => {
    expect(combinations(rebuild(groupsAfter(taps), new Map(), DEFAULTS))).toBe(rows)
  })

  it('keeps figures and pictures by combination, whatever comes before them', () => {
    const known: KnownRows = new Map()
    const old = rebuild(groupsAfter('a1 a2 b1 b2'), known, DEFAULTS)
    remember(
      known,
      old.map((row, at) => ({ ...row, sj: `7${at}`, img: `p${at}` })),
    )
    // The old rows a1b1 and a1b2 were given 70 and 71. With b in front they are b1a1 and b2a1 and
    // still find them; b3a1 is new, so it has the default 2 and no picture.
    const rows = rebuild(groupsAfter('b3 b2 b1 a1'), known, DEFAULTS)
    expect(combinations(rows)).toBe('b3a1 b2a1 b1a1')
    expect(rows.map(({ sj, img }) => [sj, img])).toEqual([
      ['2', ''],
      ['71', 'p1'],
      ['70', 'p0'],
    ])
  })

  it('loses figures only to another attribute, and only those that differ from the defaults', () => {
    const [before, more, other] = ['a1 a2', 'a1 a2 a3', 'a1 a2 b1'].map(groupsAfter)
    const rows = (sj: string) => rebuild(before!, new Map(), { ...DEFAULTS, sj })
    const asks = (after: AttrGroup[] | undefined, sj: string) => startsAgain(before!, after!, rows(sj), DEFAULTS)
    // Another value of the same attribute keeps the 77. Another attribute asks for '' and 77, but
    // not for 2.00, which as a number equals the default 2.
    expect([asks(more, '77'), asks(other, '2.00'), asks(other, ''), asks(other, '77')]).toEqual([
      false,
      false,
      true,
      true,
    ])
  })

  it('orders an answer by the question, and finds no values that it lacks', () => {
    // JavaScript lists integer-like keys first, so 2024 would lead if the question did not set the
    // order. Plain objects inherit constructor, which must not pass for a list; 其他 was not asked
    // for and goes last.
    expect([...answeredLists('颜色,2024,constructor', { 2024: [], 其他: [], 颜色: [] }).keys()]).toEqual([
      '颜色',
      '2024',
      '其他',
    ])
    // Names are compared whole: 色 is also a part of 颜色 and 色号, which must stay.
    expect(['色', '颜色', '色号'].map((name) => withoutName('颜色,色,色号', name))).toEqual([
      '颜色,色号',
      '色,色号',
      '颜色,色',
    ])
  })
})

describe('the crumbs', () => {
  const top = { cid: 1, pname: '茶酒' }
  const middle = { cid: 11, pname: '茶叶' }
  const other = { cid: 12, pname: '咖啡' }
  const open = { pname: '请选择' }

  // An open crumb is dropped for want of a cid and set again when the list lies below the last
  // choice. With no list known, none is added. crumbsAfter replaces the last crumb, open or not.
  it.each<[string, Crumb[], Crumb[]]>([
    ['nothing chosen', crumbsOver([], [top]), [open]],
    ['the level below', crumbsOver([top, open], [middle]), [top, open]],
    ['their own level', crumbsOver([top, middle], [middle, other]), [top, middle]],
    ['no level', crumbsOver([top], undefined), [top]],
    ['a choice with more below', crumbsAfter([top, open], middle, true), [top, middle, open]],
    ['another choice at the last level', crumbsAfter([top, middle], other, false), [top, other]],
  ])('with %s', (_, crumbs, expected) => expect(crumbs).toEqual(expected))
})

describe('a draft', () => {
  const filled = {
    proName: '茶',
    keyWord: '茶',
    proClassId: 11,
    unit: '盒',
    freightSet: '包邮',
    cover_map: 'c',
    showImg: ['a'],
  }
  const draft = (changes: Partial<ProductDraft>) => ({ ...createDraft(), ...filled, ...changes })

  // The cases with two problems fix the order of the checks: a missing cover is told before the
  // price, and the price before the address.
  it.each<[Partial<ProductDraft>, string | undefined]>([
    [{}, undefined],
    [{ costM: '10', sellM: 10 }, undefined],
    [{ cover_map: '', costM: '12' }, '请填写完整信息'],
    [{ showImg: [] }, '请填写完整信息'],
    [{ proClassId: 0 }, '请填写完整信息'],
    [{ costM: '12', sellM: '9', downLineStatus: true }, '售价低于成本价'],
    [{ downLineStatus: true }, '请填写核销地址'],
  ])('with %j is refused by %s', (changes, problem) => expect(problemOf(draft(changes))).toBe(problem))

  it('that is new and was renamed while in doubt is known by the title that was sent', async () => {
    await mountPages()
    storage.set('shop_id', 1)
    const newest = (...list: object[]) => ({ code: 200, data: { list } })
    // Handed out in the order of the requests; 'lost' becomes a rejection, a request without an
    // answer. The list is empty at first and later shows id 7 under the title first sent.
    const answers = [newest(), 'lost', 'lost', newest({ id: 7, product_title: '茶' }), { code: 109 }]
    const sent = fakeServer(async () => {
      const answer = answers.shift()
      return answer === 'lost' ? Promise.reject(new Error()) : answer
    })
    const editor = Object.assign(createEditor({}), filled)
    const submit = () => Tolvane_Check(editor, currentPage()!, 'no')
    await submit()
    // The next save must carry id 7 although the title no longer matches, or it would create a
    // second product.
    editor.proName = '红茶'
    await submit()
    const products = sent.filter(({ operation }) => operation.endsWith('upload_merchandise'))
    expect(products.map(({ fields }) => [fields.product_title, fields.p_id])).toEqual([
      ['茶', undefined],
      ['红茶', '7'],
    ])
  })

  it('is sent with its marks and its defaults as typed', () => {
    const marks = [true, false, true].map((status, at) => ({ name: at ? '其他' : '正价', value: at + 1, status }))
    const options = newProduct({ s_type: marks, show_adr: marks, plugin_list: { active: marks } })
    expect(
      submission(draft({ ...options, costM: '9.90', oldM: '20', sellM: '15', proBrandId: '' }), 'no'),
    ).toMatchObject({
      p_id: undefined,
      initial: 'cbj=9.90,yj=20,sj=15,kucun=,unit=盒,stockWarn=',
      s_type: '1,3',
      show_adr: '0,2',
      active: '1',
      brand_id: 0,
    })
  })

  it('goes over what others have changed: their new colour stays, and so does the own price', () => {
    const state = (taps: string, sj: string): ProductDraft =>
      draft({ attr_group: groupsAfter(taps), attr_arr: rebuild(groupsAfter(taps), new Map(), { ...DEFAULTS, sj }) })
    const loaded = state('a1 a2', '2')
    const own = state('a1 a2', '5')
    const latest = state('a1 a2 a3', '2')
    const figures = ({ attr_arr = [] }: Partial<ProductDraft>) => attr_arr.map(({ sj }) => sj)
    const untold = laidOver(own, loaded, latest)
    // Both rows went from 2 to 5 here while the other side added a3 at 2. Nothing was changed on
    // both sides, so no field is named.
    expect([figures(untold.merged), untold.both]).toEqual([['5', '5', '2'], []])
    // Now both sides have changed the price and the title. The own ones win and both fields are
    // named, 售价 once although two rows have it.
    const told = laidOver({ ...own, proName: '红茶' }, loaded, { ...state('a1 a2', '3'), proName: '绿茶' })
    expect([figures(told.merged), told.merged.proName, told.both]).toEqual([['5', '5'], '红茶', ['商品标题', '售价']])

    const brands = [{ brand_id: 4, brand_name: '北屿' }]
    expect(laidOver({ ...own, proClassId: 12, brands }, loaded, latest).merged.brands).toEqual(brands)
  })

  it('reads flags that come as texts', () => {
    // The text '0' is truthy, so without a conversion both marks would be sent. What stays is the
    // second, with value 1 at position 1.
    const marks = ['0', '1'].map((status, at) => ({ name: '正价', value: at, status })) as unknown as Mark[]
    const loaded = loadedProduct({ s_type: marks, show_adr: marks, plugin_list: { active: marks } })
    expect(submission(draft(loaded), 'no')).toMatchObject({ s_type: '1', show_adr: '1', active: '1' })
  })

  it('takes a lone category, and shows the level or the positions', () => {
    expect(loadedProduct({ product_class_list1: { cid: 7, pname: '茶' } })).toMatchObject({
      proClassId: 7,
      show_adrStatus: true,
      distributorsSetId: 0,
      costM: '',
    })
    expect(loadedProduct({ distributors1: { id: 2, name: '金' } })).toMatchObject({
      show_adrStatus: false,
      distributorsStatus: true,
    })
    expect(loadedProduct({ plugin_list: { active: [{ name: '正价' }] } })).toMatchObject({
      show_adrStatus: false,
      distributorsStatus: false,
    })
  })

  it('preselects the last default template, and the first only on a reload', () => {
    const list = (...defaults: number[]) => defaults.map((is_default, at) => ({ id: at + 1, name: 't', is_default }))
    // Spreading the list gives an object keyed by 0, 1 and 2, the other shape that freight_list
    // can have.
    expect(templateChoice({ freight_list: { ...list(1, 1, 0) } }).freightSetId).toBe(2)
    expect([false, true].map((reload) => templateChoice({ freight_list: list(0, 0) }, reload).freightSetId)).toEqual([
      '',
      1,
    ])
  })
})

// Full-width forms are normalised first, and for a change a minus counts wherever it stands: 0-4
// leaves the digits 04, loses the 0 and becomes -4. A count drops the sign and what follows the
// point.
it.each([
  ['1,5', 'change', '15'],
  ['－４-', 'change', '-4'],
  ['-', 'change', '-'],
  ['0-', 'change', '-'],
  ['0-4', 'change', '-4'],
  ['—4', 'change', '-4'],
  ['−04', 'change', '-4'],
  ['007', 'change', '7'],
  ['0', 'change', '0'],
  ['-3.5', 'count', '3'],
  ['.999', 'price', '0.99'],
] as const)('%s typed as a %s is %s', (text, kind, kept) => expect(typedFigure(text, kind)).toBe(kept))

it('sends one stock change for each row, in both shapes', () => {
  const cells = ['5', '-', undefined, '-2'].map((addStockNum, at) => ({ cid: at + 7, addStockNum }))
  for (const rows of [cells, cells.map((cell) => [cell, { addStockNum: 9 }])] as StockRow[][]) {
    // A lone minus and a missing amount leave empty places, which keeps the numbers in line with
    // the rows. In the second shape the first cell counts, so no 9 may appear.
    expect(stockChange(rows, '3')).toEqual({ number: '5,,,-2', attributeInfo: '[{"id":7,"pid":"3","num":"5,,,-2"}]' })
    expect(rows.map(isChanged)).toEqual([true, false, false, true])
  }
  // With 5 in stock, taking 4 passes and taking all 5 does not. A lone minus is no amount yet.
  expect(['-4', '-5', '-', '900'].map((amount) => takesTooMany(amount, 5))).toEqual([false, true, false, false])
})

// The amounts were typed at a stock of 10. A stock of 11 shows that the 4 were added and partly
// sold, while 10 and 8 do not. For -4, 6 is the full decrease and 9 falls short of it.
it.each([
  ['has not arrived', '4', 10, '4'],
  ['has not arrived, and goods were sold', '4', 8, '4'],
  ['was taken, and most of it is sold', '4', 11, ''],
  ['is a decrease that has not arrived', '-4', 9, '-4'],
  ['is a decrease that was taken', '-4', 6, ''],
])('an amount of a save without an answer that %s', (_, addStockNum, stock, left) => {
  const row = { value: '红', stock: 10, addStockNum }
  expect(withTyped([{ value: '红', stock, addStockNum: '' }], [row])).toMatchObject([{ addStockNum: left }])
})

// Selected ids are texts, listed ones numbers. In the last case 1 stood before 2 and is missing
// from the reloaded rows, so it goes; 3 may still follow, as the list has not ended, and 9 was not
// among the earlier rows.
it.each([
  ['a tap appends', toggled(['9'], '1'), ['9', '1']],
  ['a second tap removes', toggled(['1', '9'], '1'), ['9']],
  ['all adds what is listed, once', allToggled(['9', '2'], [{ id: 1 }, { id: 2 }]), ['9', '2', '1']],
  ['all again drops the unlisted too', allToggled(['9', '1'], [{ id: 1 }]), []],
  ['an empty list is never all', holdsAll(['9'], []), false],
  [
    'only what has left the reloaded rows goes',
    stillListed(['9', '1', '3'], [{ id: 1 }, { id: 2 }, { id: 3 }], { rows: [{ id: 4 }, { id: 2 }], ended: false }),
    ['9', '3'],
  ],
])('in the selection %s', (_, result, expected) => expect(result).toEqual(expected))

/*
 * Tests the chooser's rules as plain functions, without a component. `rowsOf` builds SKU rows from
 * attributes and stock, and `combineAttr`, `stockOf` and `chosenSku` are asked about the same rows
 * and choice, since the sheet needs their answers to agree.
 */
import { describe, expect, it } from 'vitest'
import type { SkuRow } from '@/api/goods'
import { amendSystemInfo } from '@/platform/system'
import { choiceOf, chosenSku, combineAttr, getAllKeys, limitQuantity, stockOf, type Choice } from './choice'

/**
 * IDs count from 1 in the order of the rows, and price and picture follow them: the second row is
 * SKU 2 at 20.00 with 2.png.
 */
const rowsOf = (...skus: [attributes: Choice, Stock: number | string][]): SkuRow[] =>
  skus.map(([attributes, Stock], at) => ({
    ...attributes,
    SkuID: at + 1,
    Price: `${at + 1}0.00`,
    Pic: `${at + 1}.png`,
    Stock,
  }))

/**
 * Stock comes as number and as text, and 蓝 M and 灰 S have no row at all, which must count like a
 * stock of 0.
 */
const shirts = rowsOf(
  [{ 颜色: '红', 尺码: 'S' }, 0],
  [{ 颜色: '红', 尺码: 'M' }, '5'],
  [{ 颜色: '蓝', 尺码: 'S' }, 2],
  [{ 颜色: '灰', 尺码: 'M' }, 0],
)

const entries = (rows: SkuRow[], choice: Choice) => combineAttr(rows, choice).flatMap(({ values }) => values)
const disabled = (rows: SkuRow[], choice: Choice) => entries(rows, choice).flatMap((v) => (v.disabled ? v.name : []))

describe('choosing', () => {
  // With 红 chosen, 灰 is off because its only row is empty, and S because 红 S is. 蓝 stays on: a
  // value is judged as a replacement for the one chosen in its own attribute.
  it.each<[Choice, number, string[], number | undefined]>([
    [{}, 7, ['灰'], undefined],
    [{ 颜色: '红' }, 5, ['灰', 'S'], undefined],
    [{ 尺码: 'S' }, 2, ['红', '灰'], undefined],
    [{ 颜色: '蓝' }, 2, ['灰', 'M'], undefined],
    [{ 尺码: 'M', 颜色: '红' }, 5, ['蓝', '灰', 'S'], 2],
  ])('%o leaves a stock of %i and rules out %o', (choice, stock, off, cid) => {
    expect(stockOf(shirts, choice)).toBe(stock)
    expect(disabled(shirts, choice)).toEqual(off)
    expect((chosenSku(shirts, choice) || undefined)?.cid).toBe(cid)
  })

  it('names the SKU in attribute order, whatever the order of the taps', () => {
    const skus = { sku: 2, Pic: '2.png', price: '20.00', Stock: 5 }
    expect(chosenSku(shirts, { 尺码: 'M', 颜色: '红' })).toEqual({ name: '红,M', cid: 2, skus })
  })

  // In `shirts` the colour changes 3 times down the rows, the first row included, and the size 4
  // times, so colour leads. A single row gives 1 for both, and the sorted names decide.
  it.each([
    [shirts, ['颜色', '尺码']],
    [rowsOf([{ 尺码: 'S', 颜色: '红' }, 1], [{ 尺码: 'S', 颜色: '蓝' }, 1]), ['尺码', '颜色']],
    [rowsOf([{ 颜色: '红', 尺码: 'S' }, 1]), ['尺码', '颜色']],
  ])("keeps the merchant's order of attributes, which the iOS shell has to find again (%#)", (rows, names) => {
    const reversed = rows.map((row) => Object.fromEntries(Object.entries(row).reverse()) as SkuRow)
    expect(getAllKeys(reversed)).toEqual(Object.keys(reversed[0]!).filter((key) => names.includes(key)))
    amendSystemInfo({ native: true, osName: 'ios' })
    expect([getAllKeys(rows), getAllKeys(reversed)]).toEqual([names, names])
    // The system information is shared, so it is set back for the tests that follow.
    amendSystemInfo({ native: false })
  })

  it('tells apart values that contain each other, contain a comma or occur in two attributes', () => {
    // Stocks of 1, 10 and 100 make a sum tell which rows were counted: a match by substring would
    // give more than 1 for 衣 L.
    const rows = rowsOf([{ 衣: 'L', 裤: 'XL' }, 1], [{ 衣: 'XL', 裤: 'L' }, 10], [{ 衣: 'L,XL', 裤: 'L' }, 100])
    expect([{ 衣: 'L' }, { 衣: 'L,XL' }].map((choice) => stockOf(rows, choice))).toEqual([1, 100])
    expect(disabled(rows, { 衣: 'L' })).toEqual(['L'])
    expect(chosenSku(rows, { 衣: 'L,XL', 裤: 'L' })).toMatchObject({ cid: 3 })
  })

  it('lists whole numbers first, and no value for a row that lacks the attribute', () => {
    const rows = rowsOf([{ 容量: '1T' }, 1], [{ 容量: '128' }, 1], [{}, 1], [{ 容量: '64' }, 1])
    expect(entries(rows, {}).map(({ name }) => name)).toEqual(['64', '128', '1T'])
  })

  // Without attributes no choice is outstanding, so the first row is taken and `name` is left out.
  it('has the only SKU chosen without attributes, and nothing without SKUs', () => {
    expect(chosenSku(rowsOf([{}, 3]), {})).toEqual({ cid: 1, skus: { sku: 1, Pic: '1.png', price: '10.00', Stock: 3 } })
    expect([chosenSku([], {}), combineAttr([], {})]).toEqual(['', []])
  })

  // The ID may be text: '3' finds SKU 3. SKU 1 exists but is sold out, and 99 does not exist.
  it('preselects a SKU unless it is sold out or gone', () => {
    expect(['3', 1, 99].map((id) => choiceOf(shirts, id))).toEqual([{ 颜色: '蓝', 尺码: 'S' }, {}, {}])
  })
})

// 2.7 is cut to 2, and text that is no number counts as 0 and is raised to 1. In the last row the
// 1 is then capped by the stock of 0.
it.each([
  ['500', 800, 200, 200],
  ['0', 800, 200, 1],
  ['abc', 800, 200, 1],
  ['2.7', 800, 200, 2],
  ['9', 800, 3, 3],
  ['9', 4, 200, 4],
  ['1', 0, 200, 0],
])('a typed %s with stock %i and limit %d is %i', (typed, stock, limit, quantity) => {
  expect(limitQuantity(typed, stock, limit)).toBe(quantity)
})

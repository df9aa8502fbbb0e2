/*
 * Checks the demo shop as a whole: references between records resolve, home entries have distinct
 * names, pictures exist on disk, and two shops built for one time are equal yet separate. The
 * checks read one shop built when the module loads, and the last builds a second for the same
 * `time`.
 */
import { existsSync } from 'node:fs'
import { join } from 'node:path'
import { describe, expect, it } from 'vitest'
import { createShop } from './index'

const time = Date.now()
const shop = createShop(time)
const childCategories = shop.categories.flatMap((category) => category.children)

/**
 * Collects the value and every object nested in it, arrays included. It keeps no list of what it
 * has visited, so a cycle in the shop would make it recurse without end.
 */
const objectsIn = (value: unknown): object[] =>
  typeof value === 'object' && value ? [value, ...Object.values(value).flatMap(objectsIn)] : []

describe('the demo shop', () => {
  it.each<[string, (number | null)[], { id: number }[]]>([
    ['store of goods', shop.goods.map((goods) => goods.storeId), shop.stores],
    ['brand of goods', shop.goods.map((goods) => goods.brandId), shop.brands],
    ['category of goods', shop.goods.map((goods) => goods.categoryId), childCategories],
    ['owner of a store', shop.stores.map((store) => store.ownerId), shop.users],
    ['store of a coupon', shop.coupons.map((coupon) => coupon.storeId), shop.stores],
    ['author of a review', shop.reviews.map((review) => review.userId), shop.users],
    ['goods of a review', shop.reviews.map((review) => review.goodsId), shop.goods],
    ['SKU of a review', shop.reviews.map((review) => review.skuId), shop.goods.flatMap((goods) => goods.skus)],
    ['store of a pickup store', shop.pickupStores.map((place) => place.storeId), shop.stores],
    ['template of goods', shop.goods.map((goods) => goods.freightTemplateId ?? null), shop.freightTemplates],
    ['channel of an article', shop.news.map((article) => article.channelId), shop.newsChannels],
  ])('has exactly one record for each %s', (_, ids, records) => {
    // Null means no reference and is passed over. An id fails both when no record has it and when
    // two records share it.
    const unresolved = ids.filter((id) => id !== null && records.filter((record) => record.id === id).length !== 1)
    expect(unresolved).toEqual([])
  })

  it('gives every entry of the home tab a name of its own', () => {
    // A repeated name makes the set shorter than the list, and the comparison then fails.
    const names = [...shop.navIcons, ...shop.serviceZones].map(({ name }) => name)
    expect(names).toEqual([...new Set(names)])
  })

  it('has a file for every picture, in fields and in HTML', () => {
    // In the JSON a path in a field ends at a quote, while one in an HTML attribute ends at the
    // backslash that escapes the quote. The pattern stops at either.
    const paths = JSON.stringify(shop).match(/(?<=\/pic\/)[^"\\]+/g) ?? []
    // Without a known path to find, a pattern that matched nothing would let the next check pass
    // on an empty list.
    expect(paths).toContain('demo/teapot.svg')
    expect(paths.filter((path) => !existsSync(join(import.meta.dirname, '../pictures', path)))).toEqual([])
  })

  it('is the same on every call and shares no object with an earlier one', () => {
    // The set compares by identity, so a table or constant handed out by two calls is caught even
    // though its contents are equal.
    const earlier = new Set(objectsIn(shop))
    const next = createShop(time)
    expect(next).toEqual(shop)
    expect(objectsIn(next).filter((object) => earlier.has(object))).toEqual([])
  })
})

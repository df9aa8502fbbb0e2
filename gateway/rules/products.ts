// What a merchant's product form says, and how it becomes a record of the shop.
import type { ProductEditData, ProductUploadOptions, SkuTableRow } from '@/api/products'
import type { Goods, Shop, Sku, Store } from '../records'
import { costOf } from '../records/campaigns'
import { SUBCATEGORIES } from '../records/categories'
import { POSITIONS, TAGS, UNITS } from '../records/products'
import { byId, cents, idsOf, listFrom, money, nextId, perShop, refuse, type Context, type Wire } from '../handlers'
import { dateTime, now } from './clock'
import { templatesOf } from './delivery'
import { attributeGroups, brandView, categoryView } from './views'

type Form = Wire<'app/mch/upload_merchandise'>

/**
 * Deleted maps to 0, so a caller must not take a falsy result for a missing state.
 */
const SHELF_STATES = { waiting: 1, onSale: 2, offShelf: 3, deleted: 0 }

export const shelfState = (goods: Goods) => SHELF_STATES[goods.status]

/**
 * A stored level of 0 is kept; 10 stands in only where none is set.
 */
export const warningLevel = (goods: Goods) => goods.stockWarning ?? 10

/**
 * Looks only in what templatesOf gives for this store, so saving a product with an id outside that
 * list is refused.
 */
export const ownTemplate = (shop: Shop, store: Store, id: string | undefined) =>
  byId(templatesOf(shop, store.id), id) ?? refuse('请选择运费模板')

/** All three levels in one list; the top level's parent is 0. */
export const categoryTree = (shop: Shop) => [
  ...shop.categories.flatMap(({ id, name, children }) => [
    { id, name, parentId: 0 },
    ...children.map((child) => ({ id: child.id, name: child.name, parentId: id })),
  ]),
  ...SUBCATEGORIES,
]

/**
 * Climbs from the category to its parent until no category matches, and gives the path top level
 * first. If 31 lies under 12 and 12 under 3, pathTo of 31 gives 3, 12, 31. The climb ends because
 * the top level's parent 0 matches nothing, so no category may have the id 0. An unknown id gives
 * an empty path.
 */
export function pathTo(shop: Shop, id: number | string | undefined): ReturnType<typeof categoryTree> {
  const category = byId(categoryTree(shop), id)
  return category ? [...pathTo(shop, category.parentId), category] : []
}

/** The brands that sell under the same top category. */
export function brandsOf(shop: Shop, categoryId: number | string | undefined) {
  // Goods carry a second-level categoryId, so they are matched against the children of the top
  // category. The id passed in may be of any level; an unknown one gives no children and so no
  // brands.
  const children = byId(shop.categories, pathTo(shop, categoryId)[0]?.id)?.children ?? []
  const sold = [...shop.goods, ...shop.platformGoods].filter((goods) => byId(children, goods.categoryId))
  // Filtering the shop's brands, not mapping the goods, gives each brand once and in the shop's
  // order.
  return shop.brands.filter(({ id }) => sold.some(({ brandId }) => brandId === id)).map(brandView)
}

/** With goods, their choices are marked. */
export const formOptions = (shop: Shop, store: Store, goods?: Goods) =>
  ({
    freight_list: templatesOf(shop, store.id).map(({ id, name, isDefault }) => ({ id, name, is_default: +isDefault })),
    distributors: shop.grades.map(({ id, name }) => ({ id, name })),
    show_adr: POSITIONS.map((name, at) => ({ name, status: !!goods?.positions?.includes(at) })),
    unit: UNITS,
    s_type: TAGS.map((name, at) => ({ name, value: at + 1, status: !!goods?.tags?.includes(at + 1) })),
    plugin_list: {
      active: [
        { name: '正价', value: 1, status: !!goods && !goods.levelId },
        { name: '会员', value: 5, status: !!goods?.levelId },
      ],
    },
  }) satisfies ProductUploadOptions

/**
 * The names match the ones that skusFrom reads back from a submitted row, so both sides must
 * change together.
 */
const figuresOf = (sku: Sku) => ({
  cbj: money(costOf(sku)),
  yj: money(sku.listPrice),
  sj: money(sku.price),
  kucun: sku.stock,
})

/**
 * Turns a stored goods into the data of the edit form, the way back from saveProduct. It reads the
 * first SKU unchecked, which works because skusFrom refuses an empty list.
 */
export function productForm(shop: Shop, store: Store, goods: Goods): ProductEditData {
  const groups = attributeGroups(goods)
  const brand = byId(shop.brands, goods.brandId)
  const brand_list = brandsOf(shop, goods.categoryId)
  const options = formOptions(shop, store, goods)
  // The deepest category known decides the path: three levels with a subcategory, otherwise two.
  const path = pathTo(shop, goods.subcategoryId ?? goods.categoryId)
  return {
    ...options,
    status: shelfState(goods),
    product_class_list1: path.map(categoryView),
    brand_class_list1: brand ? brandView(brand) : '',
    list: {
      product_title: goods.title,
      subtitle: goods.subtitle,
      keyword: goods.keywords.join(' '),
      weight: goods.weight ?? '',
      scan: goods.barcode ?? '',
      volume: goods.sold,
      is_hexiao: goods.verification ? 1 : 0,
      hxaddress: goods.verification?.address ?? '',
      brand_list,
    },
    brand_list,
    imgurls: goods.pictures,
    cover_map: goods.cover ?? goods.pictures[0],
    attr: groups.map(({ attrName = '', all = [] }) => ({
      attr_group_name: attrName,
      attr_list: all.map((attr_name) => ({ attr_name })),
    })),
    attrList: goods.skus.map((sku) => ({
      ...figuresOf(sku),
      img: sku.picture,
      attr_list: groups.map(({ attrName = '' }) => ({
        attr_id: sku.id,
        attr_name: sku.attributes[attrName] ?? '',
        attr_group_name: attrName,
      })),
    })),
    freight_list1: byId(options.freight_list, goods.freightTemplateId) ?? '',
    distributors1: byId(options.distributors, goods.levelId),
    content: goods.description,
    type_status: 0,
    initial: {
      ...figuresOf(goods.skus[0]),
      unit: goods.unit ?? '件',
      stockWarn: warningLevel(goods),
      volume: goods.sold,
    },
  }
}

/**
 * The counter starts at a million, so a shop's first new SKU gets 1000001. An id drawn for a form
 * that is then refused is not given out again, which leaves a gap.
 */
const skuIds = perShop(() => ({ last: 1_000_000 }))

export const nextSkuId = (shop: Shop) => ++skuIds(shop).last

/**
 * Accepts digits only, so an empty or missing value, a sign or a decimal point is refused.
 */
const whole = (text: unknown, refusal: string) => (/^\d+$/.test(String(text)) ? Number(text) : refuse(refusal))

/**
 * Without the NaN check, text that yields no amount would be stored as a price.
 */
function price(text: unknown) {
  const amount = cents(String(text))
  return Number.isNaN(amount) ? refuse('请填写正确的价格') : amount
}

/**
 * Sorting makes the key independent of the order of the attributes: colour then size gives the
 * same text as size then colour.
 */
const combination = (attributes: Sku['attributes']) => JSON.stringify(Object.entries(attributes).sort())

function skusFrom(shop: Shop, rows: Partial<SkuTableRow>[], earlier: Sku[], mainPicture: string): Goods['skus'] {
  // A row whose combination was known before keeps its SKU id, so cart lines that hold that id
  // still find it.
  const ids = new Map(earlier.map((sku) => [combination(sku.attributes), sku.id]))
  const skus = rows.map(({ cbj, yj, sj, kucun, img, attr_list = [] }): Sku => {
    const attributes = Object.fromEntries(attr_list.map((cell) => [cell.attr_group_name, cell.attr_name]))
    return {
      id: ids.get(combination(attributes)) ?? nextSkuId(shop),
      attributes,
      cost: price(cbj),
      listPrice: price(yj),
      price: price(sj),
      stock: whole(kucun, '请填写正确的库存'),
      picture: img || mainPicture,
    }
  })
  // Each combination must be unique, since it decides the id: two equal rows could end up with one
  // id. Three rows with two combinations give a set of 2, and 2 < 3 is refused.
  if (new Set(skus.map((sku) => combination(sku.attributes))).size < skus.length) refuse('商品规格重复')
  // Taking the first SKU apart shows the type checker that the list is not empty.
  const [first, ...others] = skus
  return first ? [first, ...others] : refuse('请设置商品的属性')
}

/**
 * Stands in for the attributes of a product sent without SKU rows. Its fixed names give the same
 * combination at each save, so the single SKU keeps its id.
 */
const ONLY_SKU = [{ attr_id: '', attr_group_name: '规格', attr_name: '默认' }]

/** Stores a new product, or changes `earlier`. A refused form changes nothing. */
export function saveProduct({ shop, origin }: Context, store: Store, form: Form, earlier?: Goods) {
  // Cuts the gateway's origin off picture links anywhere in a text, so records hold plain /pic/
  // paths that don't depend on the host.
  const local = (text = '') => text.replaceAll(`${origin}/pic/`, '/pic/')
  // Reads text such as "cbj=5,kucun=20" into { cbj: '5', kucun: '20' }. Unit and stock warning
  // come from here even when SKU rows are sent.
  const initial = Object.fromEntries((form.initial ?? '').split(',').map((pair) => pair.split('=')))
  const [mainPicture, ...pictures] = listFrom<string>(local(form.imgurls))
  // The top level is skipped. A cid of the top level leaves category undefined and is refused
  // below; one of the second level leaves only subcategory undefined.
  const [, category, subcategory] = pathTo(shop, form.cid)
  const title = form.product_title?.trim() || refuse('请填写商品标题')
  if (!mainPicture || !form.cover_map) refuse('请上传商品图片')
  if (!category) refuse('请选择下一级商品类别')

  const sent = listFrom<Partial<SkuTableRow>>(local(form.attrList))
  const rows: typeof sent = sent.length ? sent : [{ ...initial, attr_list: ONLY_SKU }]
  // Retired SKUs count as known, so a combination that was dropped and comes back gets its old id
  // again. Those still unused are kept as retired, with a stock of 0.
  const known = [...(earlier?.skus ?? []), ...(earlier?.retiredSkus ?? [])]
  const skus = skusFrom(shop, rows, known, mainPicture)
  // All checks that can refuse run while this object is built, before the shop's goods are
  // touched. Moving a store step above it would leave half a change behind a refusal.
  const described = {
    title,
    subtitle: form.subtitle ?? '',
    keywords: form.keyword?.split(/[\s,，]+/).filter(Boolean) ?? [],
    categoryId: category.id,
    subcategoryId: subcategory?.id,
    brandId: byId(shop.brands, form.brand_id)?.id ?? 0,
    pictures: [mainPicture, ...pictures],
    cover: local(form.cover_map),
    description: local(form.content),
    sold: whole(form.volume || 0, '请填写正确的虚拟销量'),
    skus,
    retiredSkus: known.filter(({ id }) => !byId(skus, id)).map((sku) => ({ ...sku, stock: 0 })),
    attributeNames: rows[0]?.attr_list?.map((cell) => cell.attr_group_name),
    freightTemplateId: ownTemplate(shop, store, form.freight_id).id,
    unit: initial.unit || refuse('请选择单位'),
    stockWarning: whole(initial.stockWarn, '请填写正确的库存预警'),
    barcode: form.scan,
    weight: form.weight,
    tags: idsOf(form.s_type),
    positions: idsOf(form.show_adr),
    levelId: byId(shop.grades, form.distributor_id)?.id,
    verification: form.is_hexiao === '1' ? { address: form.hxaddress ?? '' } : undefined,
    draft: form.type !== 'yes',
  } satisfies Partial<Goods>

  // Assigning into the same object keeps its id, store, status and listing date. Fields that are
  // undefined here overwrite too, which is how a subcategory or a member level gets cleared.
  if (earlier) Object.assign(earlier, described)
  else shop.goods.push({ ...described, ...newIn(shop, store) })
}

export const newIn = (shop: Shop, store: Store) => ({
  id: nextId(shop.goods),
  storeId: store.id,
  status: 'waiting' as const,
  recommended: false,
  listedAt: dateTime(now(shop)),
})

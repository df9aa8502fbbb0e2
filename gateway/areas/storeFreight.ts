/*
 * Manages a store's freight templates, each a list of rules that set one fee for some provinces.
 * Rules keep province names; the numeric ids are looked up for the edit form. A template used by
 * goods that are not deleted can be made the default, but unusedTemplate keeps it from being
 * modified or deleted.
 */
import { areaList } from '@vant/area-data'
import type { FreightTemplate, Shop } from '../records'
import { byId, cents, money, nextId, ok, pageOf, parsed, refuse, type Area, type Context, type Wire } from '../handlers'
import { templatesOf } from '../rules/delivery'
import { ownStore } from '../rules/merchants'

const PROVINCES = Object.entries(areaList.province_list).map(([code, G_CName]) => ({ GroupID: Number(code), G_CName }))

/**
 * Gives undefined for an unknown name, which templateFrom uses as its test of a province.
 */
const idOf = (name: string) => PROVINCES.find(({ G_CName }) => G_CName === name)?.GroupID

const isUsed = (shop: Shop, { id }: FreightTemplate) =>
  shop.goods.some(({ freightTemplateId, status }) => freightTemplateId === id && status !== 'deleted')

const ownTemplate = (context: Context, { shop_id, id }: Wire<'app/mch/freight_del'>) =>
  byId(templatesOf(context.shop, ownStore(context, shop_id).id), id) ?? refuse('运费模板不存在')

function unusedTemplate(context: Context, fields: Wire<'app/mch/freight_del'>) {
  const template = ownTemplate(context, fields)
  return isUsed(context.shop, template) ? refuse('模板正在使用中') : template
}

function makeDefault(shop: Shop, template: FreightTemplate) {
  // Sets the chosen template and clears the store's others in one pass. The comparison is by
  // identity, so the argument must be the listed object itself; a copy would leave the store with
  // no default.
  for (const each of templatesOf(shop, template.storeId)) each.isDefault = each === template
}

function templateFrom({ name = '', hidden_freight, shipping_method }: Wire<'app/mch/freight_add'>) {
  const given = parsed<{ freight?: unknown; name?: unknown }[]>(hidden_freight)
  if (!name || !Array.isArray(given) || !given.length) refuse('请填写模板名称和运费规则')
  // A rule with freight '8' and name '北京市,上海市' becomes 800 cents for two provinces. A missing name
  // turns into the text 'undefined', which fails the province test below.
  const rules = given.map((rule) => ({ freight: cents(String(rule.freight)), provinces: String(rule.name).split(',') }))
  const named = rules.flatMap(({ provinces }) => provinces)
  if (rules.some(({ freight }) => Number.isNaN(freight))) refuse('请填写正确的运费')
  // Names are gathered over all rules, so a province may appear once in the whole template and
  // never has two fees. Provinces that no rule names are accepted.
  if (!named.every(idOf) || new Set(named).size < named.length) refuse('请选择正确的省份')
  return { name, rules, method: shipping_method === '1' ? 1 : 0 } as const
}

export const storeFreight = {
  'app/mch/freight_list': ({ shop_id, page, pagesize }, context) =>
    ok({
      list: pageOf(templatesOf(context.shop, ownStore(context, shop_id).id), page, pagesize).map((template) => ({
        id: template.id,
        name: template.name,
        is_default: Number(template.isDefault),
        is_use: Number(isUsed(context.shop, template)),
      })),
    }),

  'app/mch/set_default': (fields, context) => {
    makeDefault(context.shop, ownTemplate(context, fields))
    return ok(undefined, '设置成功')
  },

  'app/mch/freight_modify_show': (fields, context) => {
    const { name, rules, isDefault, method } = ownTemplate(context, fields)
    return ok({
      name,
      list: rules.map(({ freight, provinces }) => ({ freight: money(freight), name: provinces.join() })),
      sel_city_arr: rules.map(({ provinces }) => provinces.map(idOf).join()),
      is_default: Number(isDefault),
      shipping_method: String(method),
    })
  },

  'app/mch/freight_add': (fields, context) => {
    const { shop } = context
    const storeId = ownStore(context, fields.shop_id).id
    const template = { id: nextId(shop.freightTemplates), storeId, isDefault: false, ...templateFrom(fields) }
    // Has to come before makeDefault, which finds the template by going through the shop's list.
    shop.freightTemplates.push(template)
    if (fields.is_default === '1') makeDefault(shop, template)
    return ok(undefined, '添加成功')
  },

  'app/mch/freight_modify': (fields, context) => {
    // Both checks run before Object.assign writes anything, so a refusal leaves the template
    // whole. It is changed in place and loses its default mark unless the form asks for it again.
    const template = Object.assign(unusedTemplate(context, fields), templateFrom(fields), { isDefault: false })
    if (fields.is_default === '1') makeDefault(context.shop, template)
    return ok(undefined, '修改成功')
  },

  'app/mch/freight_del': (fields, context) => {
    const template = unusedTemplate(context, fields)
    context.shop.freightTemplates = context.shop.freightTemplates.filter((each) => each !== template)
    return ok(undefined, '删除成功')
  },

  'app/mch/get_sheng': ({ shop_id }, context) => {
    ownStore(context, shop_id)
    return ok(PROVINCES)
  },
} satisfies Area

// A freight template as its form holds it, and a new rule's way through the pages.
import type { Numeric, Sparse } from '@/api'
import type { FreightTemplateRecord, TemplateFields } from '@/api/storeMoney'
import { toCents } from '@/common/money'
import { isPlainName } from '@/common/validators'
import { listOf } from '@/common/values'
import { language } from '@/language'
import { postMerchant } from './ownStore'

export interface Provinces {
  /** Both joined by ",". */
  name: string
  id: string
}

/**
 * One price and the provinces it applies to.
 */
export interface FreightRule {
  freight: Numeric
  freight_sheng: Provinces
  /** The form shows its provinces. */
  status?: boolean
}

declare module '@/platform/storage' {
  interface StorageKeys {
    freight_data: FreightRule[]
    freight_sheng: Provinces
    freight_rules: FreightRule
  }
}

export interface TemplateForm {
  shipping_method: 0 | 1
  name: string
  rules: FreightRule[]
  is_default: boolean
}

export const OWN_DELIVERY = '商家配送'
export const ALL_PROVINCES = 34

/**
 * Prices and province ids come in two separate lists that are matched by position; a price without
 * a partner gets an empty id. Any shipping method other than 0 is held as 1.
 */
export const formOf = (record: Sparse<FreightTemplateRecord> = {}): TemplateForm => ({
  shipping_method: Number(record.shipping_method ?? 0) === 0 ? 0 : 1,
  name: record.name ?? '',
  is_default: Number(record.is_default) === 1,
  rules: (record.list ?? record.freight ?? []).map(({ freight = '', name = '' }, at) => ({
    freight,
    freight_sheng: { name, id: String(record.sel_city_arr?.[at] ?? '') },
    status: false,
  })),
})

export const closed = (rules: FreightRule[]) => rules.map((rule) => ({ ...rule, status: false }))

/**
 * A rule with the same province ids is already there, so the new one is dropped and the old price
 * stays. The ids are compared as one string, so "1,2" and "2,1" count as different.
 */
export function withRule(rules: FreightRule[], rule: FreightRule): FreightRule[] {
  const known = rules.some(({ freight_sheng }) => freight_sheng.id === rule.freight_sheng.id)
  return closed([...rules, ...(known ? [] : [rule])])
}

/**
 * A rule with an empty id contributes 0, since that is what `Number` makes of an empty string.
 */
export const usedIds = (rules: FreightRule[]) =>
  rules.flatMap(({ freight_sheng }) => freight_sheng.id.split(',').map(Number))

const outline = ({ freight, freight_sheng }: FreightRule) => ({ one: freight, name: freight_sheng.name })

/**
 * Spreading the array into an object keys the rules by position, as in {"0":{…},"1":{…}}, rather
 * than giving a JSON array.
 */
export const rulesByPosition = (rules: FreightRule[]) => JSON.stringify({ ...rules.map(outline) })

export const fieldsOf = ({ shipping_method, name, rules, is_default }: TemplateForm): TemplateFields => ({
  name: shipping_method ? OWN_DELIVERY : name,
  hidden_freight: JSON.stringify(rules.map((rule) => ({ ...outline(rule), freight: rule.freight }))),
  is_default: is_default ? 1 : 0,
  shipping_method,
})

/**
 * Checks the name as `fieldsOf` would send it, so a template for own delivery is not held up by an
 * empty name field.
 */
export function complaintAbout(form: TemplateForm) {
  const { nameTips, hasSpecial, ruleTips } = language.freight_add
  const { name } = fieldsOf(form)
  if (!name) return nameTips
  if (!isPlainName(name)) return hasSpecial
  return form.rules.length ? undefined : ruleTips
}

/**
 * What two templates must share to count as the same: the sent name, and the prices and province
 * names in the same order. Prices are in cents, so 5 and "5.00" agree; province ids are left out.
 */
const contentOf = (form: TemplateForm) =>
  JSON.stringify([
    fieldsOf(form).name,
    form.rules.map(({ freight, freight_sheng }) => [toCents(freight), freight_sheng.name]),
  ])

const PAGE_SIZE = 20

/** Whether the store has such a template, as after a save that got no answer. Nothing when the server does not say. */
export async function isSaved(form: TemplateForm, page = 1): Promise<boolean | undefined> {
  const { code, data } = await postMerchant('app/mch/freight_list', { page, pagesize: String(PAGE_SIZE) })
  if (code !== 200) return undefined
  const listed = listOf(data?.list)
  // The list is narrowed by name first, because the rules take a further request for each
  // template. Several may share a name, so the search goes on after a mismatch.
  for (const { id } of listed.filter(({ name }) => name === fieldsOf(form).name)) {
    const stored = await postMerchant('app/mch/freight_modify_show', { id })
    if (stored.data && contentOf(formOf(stored.data)) === contentOf(form)) return true
  }
  // A full page of 20 may have a successor, so the next one is searched; a shorter page ends the
  // search with false.
  return listed.length === PAGE_SIZE && isSaved(form, page + 1)
}

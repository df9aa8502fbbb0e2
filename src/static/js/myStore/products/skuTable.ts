// A product's attributes, and the table of their combinations.
import type { AttrGroup, AttrValue, SkuFigures, SkuTableRow } from '@/api/products'
import { withFlags } from '@/common/values'
import { storage } from '@/platform/storage'
import { sameFigure } from './figures'

/** Names with their values. No record: that would move "2024" to the front and find "constructor" in anything. */
export type ValueLists = Map<string, AttrValue[]>

declare module '@/platform/storage' {
  interface StorageKeys {
    upload_attr_group: AttrGroup[]
    upload_attr_arr: SkuTableRow[]
    upload_chooseAttr: string
    upload_addAttrStr: string
    upload_addAttrObj: [string, AttrValue[]][]
    upload_attrDataList: [string, AttrValue[]][]
  }
}

export const forgetTable = () =>
  storage.remove(
    'upload_attr_group',
    'upload_attr_arr',
    'upload_chooseAttr',
    'upload_addAttrStr',
    'upload_addAttrObj',
    'upload_attrDataList',
  )

export const FIGURES = ['cbj', 'yj', 'sj', 'kucun'] as const

export const valuesOf = (group?: AttrGroup) => (group?.attr_list ?? []).map(({ attr_name }) => attr_name)

const groupOf = (attr_group_name: string, values: string[]): AttrGroup => ({
  attr_group_name,
  attr_list: values.map((attr_name) => ({ attr_name })),
})

export const emptyGroups = (names: string) => names.split(',').map((name) => groupOf(name, []))

const hasValues = (group: AttrGroup) => valuesOf(group).length > 0

/** A value goes to the end of its group, and a new group to the end of all. A group ends with its last value. */
export function withValue(groups: AttrGroup[], name: string, value: string, selected: boolean): AttrGroup[] {
  const own = groups.find((group) => group.attr_group_name === name)
  const others = valuesOf(own).filter((each) => each !== value)
  const next = groupOf(name, selected ? [...others, value] : others)
  return (own ? groups.map((group) => (group === own ? next : group)) : [...groups, next]).filter(hasValues)
}

export const selectedGroups = (lists: ValueLists): AttrGroup[] =>
  [...lists]
    .map(([name, values]) =>
      groupOf(
        name,
        values.flatMap(({ value, status }) => (status ? value : [])),
      ),
    )
    .filter(hasValues)

/** Rows by the names and values that they combine, in whatever order the attributes stand. */
export type KnownRows = Map<string, SkuTableRow>

export const combination = (cells: SkuTableRow['attr_list'] = []) =>
  JSON.stringify(cells.map(({ attr_group_name, attr_name }) => [attr_group_name, attr_name]).sort())

export function remember(known: KnownRows, rows: SkuTableRow[]) {
  for (const row of rows) known.set(combination(row.attr_list), row)
}

/** The first group varies slowest. A combination that is known keeps its figures and picture. */
export function rebuild(groups: AttrGroup[], known: KnownRows, defaults: SkuFigures): SkuTableRow[] {
  const columns = groups
    .filter(hasValues)
    .map(({ attr_group_name, attr_list }) =>
      attr_list.map(({ attr_name }) => ({ attr_id: '', attr_name, attr_group_name })),
    )
  if (!columns.length) return []
  return columns
    .reduce<SkuTableRow['attr_list'][]>(
      (rows, cells) => rows.flatMap((row) => cells.map((cell) => [...row, cell])),
      [[]],
    )
    .map((attr_list) => ({ ...defaults, img: '', ...known.get(combination(attr_list)), attr_list }))
}

const namesOf = (groups: AttrGroup[]) =>
  groups
    .map((group) => group.attr_group_name)
    .sort()
    .join()

/** Another attribute makes combinations of which nothing is known, so what these rows hold would go. */
export const startsAgain = (before: AttrGroup[], after: AttrGroup[], rows: SkuTableRow[], defaults: SkuFigures) =>
  namesOf(before) !== namesOf(after) &&
  rows.some((row) => row.img || FIGURES.some((figure) => !sameFigure(row[figure], defaults[figure])))

/** In the order of the question, since an answer's keys come in any. */
export function answeredLists(names: string, list: Record<string, AttrValue[]> | null | undefined): ValueLists {
  const answered = new Map(Object.entries(list ?? {}))
  const order = new Set([...names.split(','), ...answered.keys()])
  return new Map(
    [...order].flatMap((name) => {
      const values = answered.get(name)
      return name && Array.isArray(values) ? [[name, withFlags(values)] as const] : []
    }),
  )
}

export const withName = (names: string, name: string) => [names, name].filter(Boolean).join()

export const withoutName = (names: string, name: string) => `,${names},`.replace(`,${name},`, ',').slice(1, -1)

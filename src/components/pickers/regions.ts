import { useCascaderAreaData } from '@vant/area-data'

export interface Region {
  label: string
  children: Region[]
}

type Source = { text: string; children?: Source[] }

const toRegions = (areas: Source[] = []): Region[] =>
  areas.map(({ text, children }) => ({ label: text, children: toRegions(children) }))

/** Provinces, whose children are their cities, whose children are their districts. */
export const provinces = toRegions(useCascaderAreaData())

/** "浙江省-杭州市-西湖区" */
export function labelAt(positions: number[], regions = provinces): string {
  const [position = -1, ...below] = positions
  const region = regions[position]
  return region ? [region.label, labelAt(below, region.children)].filter(Boolean).join('-') : ''
}

/** The column positions of a label; nothing when one of its names is unknown. */
export function positionsOf(label: string): number[] | undefined {
  let regions = provinces
  const positions = label.split('-').map((name) => {
    const position = regions.findIndex((region) => region.label === name)
    regions = regions[position]?.children ?? []
    return position
  })
  return positions.includes(-1) ? undefined : positions
}

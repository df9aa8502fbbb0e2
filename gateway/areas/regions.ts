/*
 * Serves the city picker, with cities grouped by initial and the districts of a chosen one, and
 * gives coordinates for a city or district. Names come from areaList, while CITIES sets which
 * cities are offered and where they lie. Both handlers rely on cityOf to get from a district to
 * its city: 330106 becomes 330100, and a city's code maps to itself.
 */
import { areaList } from '@vant/area-data'
import type { AreaEntry } from '@/api/regions'
import { ok, refuse, type Area } from '../handlers'

// prettier-ignore
const CITIES: [initial: string, code: number, longitude: number, latitude: number][] = [
  ['A', 340800, 117.06, 30.53], ['B', 110100, 116.41, 39.9], ['B', 130600, 115.46, 38.87],
  ['C', 510100, 104.07, 30.57], ['C', 500100, 106.55, 29.56], ['C', 430100, 112.94, 28.23],
  ['D', 210200, 121.61, 38.91], ['F', 350100, 119.3, 26.07], ['F', 440600, 113.12, 23.02],
  ['G', 360700, 114.94, 25.83], ['G', 440100, 113.26, 23.13], ['H', 330100, 120.16, 30.27],
  ['H', 610700, 107.02, 33.07], ['H', 340100, 117.23, 31.82], ['J', 370100, 117.12, 36.65],
  ['J', 360200, 117.18, 29.27], ['K', 530100, 102.83, 24.88], ['L', 620100, 103.83, 36.06],
  ['N', 320100, 118.8, 32.06], ['N', 350700, 118.18, 26.64], ['N', 320600, 120.89, 31.98],
  ['Q', 370200, 120.38, 36.07], ['S', 310100, 121.47, 31.23], ['S', 330600, 120.58, 30.03],
  ['S', 440300, 114.06, 22.54], ['S', 320500, 120.59, 31.3], ['T', 120100, 117.2, 39.09],
  ['W', 420100, 114.31, 30.59], ['X', 610100, 108.94, 34.34], ['X', 350200, 118.09, 24.48],
  ['Y', 321000, 119.41, 32.39], ['Z', 410100, 113.63, 34.75], ['Z', 440400, 113.58, 22.27],
]

/** A district's code is its city's, with the last two digits filled in. */
const cityOf = (district: string) => Math.floor(Number(district) / 100) * 100

export const regions = {
  'app/index/get_location': ({ GroupID }) => {
    const list: Record<string, AreaEntry[]> = {}
    // An initial gets its list when its first city turns up, so the order of CITIES is the order
    // shown.
    for (const [initial, code] of CITIES)
      (list[initial] ??= []).push({ G_CName: areaList.city_list[code], GroupID: code })
    const districts = Object.entries(areaList.county_list).filter(([code]) => cityOf(code) === Number(GroupID))
    return ok({ list, xian: districts.map(([code, G_CName]) => ({ G_CName, GroupID: Number(code) })) })
  },

  'app/index/get_Longitude_and_latitude': ({ GroupID = '' }) => {
    // A code whose city is not in CITIES is refused.
    const [, , longitude, latitude] = CITIES.find(([, code]) => code === cityOf(GroupID)) ?? refuse('地区不存在')
    // Only the cities' places are known, so their districts are set a little apart.
    const shift = (Number(GroupID) % 100) / 1000
    // Just the longitude moves, by at most 0.099 degrees: 330106 gives 120.16 + 0.006, sent as
    // 120.166000. A city's own code ends in 00 and is not shifted.
    return ok({ longitude: (longitude + shift).toFixed(6), latitude: latitude.toFixed(6) })
  },
} satisfies Area

/*
 * Remembers the chosen city and district in `storage`, and fetches the coordinates of a district.
 * Choice and coordinates are written separately, so whoever needs the coordinates waits for
 * `located` after calling `getLocation`.
 */
import type { Numeric } from '@/api'
import type { AreaEntry } from '@/api/regions'
import { storage } from '@/platform/storage'
import { quietly } from './guard'
import { postPublic } from './req/request'

declare module '@/platform/storage' {
  // Merged into the platform's own interface, which gives the key 'region' its type here.
  interface StorageKeys {
    region: { city?: string; city_GroupID: Numeric; district?: string; district_GroupID: Numeric }
  }
}

export type AreaChoice = [city?: AreaEntry, district?: AreaEntry]

export function storedChoice(): AreaChoice {
  const region = storage.get('region')
  if (!region || !region.city_GroupID) return []
  return [
    { G_CName: region.city, GroupID: region.city_GroupID },
    { G_CName: region.district, GroupID: region.district_GroupID },
  ]
}

export function storeRegion(city: AreaEntry, district: AreaEntry) {
  storage.set('region', {
    city: city.G_CName,
    city_GroupID: city.GroupID,
    district: district.G_CName,
    district_GroupID: district.GroupID,
  })
}

/**
 * Already settled at the start, so `located` holds nobody up before a district has been chosen.
 */
let locating = Promise.resolve()

/** Settles when the coordinates of the district that was chosen last are stored. */
export const located = () => locating

/** Stores a district's coordinates. Without a whole pair the former ones stay. */
export const getLocation = (GroupID: Numeric) => (locating = storeLocation(GroupID))

async function storeLocation(GroupID: Numeric) {
  const answer = await quietly(() => postPublic('app/index/get_Longitude_and_latitude', { GroupID }))
  // Both values are checked before either is written, so that a new longitude does not end up
  // beside an old latitude.
  if (answer?.code !== 200 || !answer.data?.longitude || !answer.data.latitude) return
  storage.set('longitude', answer.data.longitude)
  storage.set('latitude', answer.data.latitude)
}

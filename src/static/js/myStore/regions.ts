import type { RegionNames } from '@/api/myStore'

/** As the region picker writes it: "福建省-南平市-武夷山市". */
export const regionText = ({ sheng, shi, xian }: RegionNames) => [sheng, shi, xian].filter(Boolean).join('-')

export const collection = {
  commodity_Tips: 'You have no favourite goods yet!',
  shop_Tips: 'You have no favourite merchants yet!',
  isDel: 'Deleted',
} as const

export const chooseArea = {
  search_placeholder: 'Enter a city name',
  current_location: 'Current location',
  Switch: 'Change district',
} as const

export const proList = {
  title1: 'New arrivals',
  title2: 'Recommended goods',
  shelf: 'Off the shelf',
} as const

export const mchList = {
  title: 'Selected stores',
  Closed: 'Closed',
  sale: 'On sale',
  Sold: 'Sold',
  store: 'Enter the store',
  collectors: 'Followers',
  nodata: 'No goods of this kind yet',
} as const

export const store = {
  title: 'Store',
  Closed: 'Closed',
  sale: 'on sale',
  Sold: 'Sold ',
  people: ' followers',
  piece: ' pieces',
  Store_information: 'Pickup stores',
  receive: 'Claim',
  changeTab: ['Recommended', 'Goods', 'Categories', 'Presale'],
  toUse: 'Use it',
} as const

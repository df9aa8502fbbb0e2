export const bidding = {
  title: 'Auctions',
  header: ['Running', 'Upcoming'],
  show_content: [
    'You have paid the deposit for this auction',
    'You have won this lot. Please pay for it',
    'Your order is waiting for payment',
  ],
  noPro: 'No new auctions yet',
} as const

export const bidding_detailed = {
  nopro: 'This auction was not found',
  canBuy: 'See what else is on offer',
  steps: ['Pay the deposit', 'Bid', 'Win', 'Pay'],
} as const

export const bidding_record = {
  title: 'Bids',
  user: 'User',
  state: 'State',
  time: 'Time',
  bidPrice: 'Bid',
  noRecord: 'No bids yet',
} as const

export const bidding_address = { add: 'Add an address', ok: 'Confirm' } as const

export const bidding_rule = {
  title: 'Auction rules',
} as const

export const bidding_my = {
  title: 'My auctions',
  jujieshu: 'Ends in',
  continueAuction: 'Bid again',
  myOrder: 'My order',
  noOrderText: 'You have no such orders yet',
  goHome: 'Look around',
} as const

export const bidding = {
  title: 'Auctions',
  header: ['Running', 'Upcoming'],
  show_content: [
    'You have paid the deposit for this auction',
    'You have won this lot. Please pay for it',
    'Your order is waiting for payment',
  ],
  none: 'No new auctions yet',
} as const

export const bidding_detailed = {
  none: 'This auction was not found',
  lookAround: 'See what else is on offer',
  steps: ['Pay the deposit', 'Bid', 'Win', 'Pay'],
} as const

export const bidding_record = {
  title: 'Bids',
  columns: ['User', 'State', 'Time', 'Bid'],
  none: 'No bids yet',
} as const

export const bidding_address = { add: 'Add an address', isDefault: 'Default', ok: 'Confirm' } as const

export const distribution_center = {
  noDistribution: 'This is for agents only',
  upDistribution: 'Become an agent',
} as const

export const distribution_result = {
  title: 'Withdrawal',
  failText: 'Withdrawal refused',
  failReason: 'Reason',
  successText: 'Withdrawal approved',
  successText1: 'The money arrives within 3 working days',
  amount: 'Amount',
  complete: 'Done',
  auditText: 'Withdrawal under review',
  auditing: 'Please wait while we review it.',
} as const

export const distribution_tocashFlow = {
  noFlow: 'No records yet',
} as const

export const distribution_flow = {
  noFlow: 'No records yet',
  wff: 'Not paid',
  yff: 'Paid',
  ddly: 'Buyer',
  ddje: 'Order amount',
  ddbh: 'Order number',
  xdsj: 'Ordered at',
} as const

export const distribution_team = {
  level: 'Level: ',
  lower: 'Downline',
  noteam: 'No downline yet',
  load: 'Loading',
} as const

export const fxRanking = {
  jr: 'Today',
  bz: 'This week',
  by: 'This month',
  bn: 'This year',
  wdpm: 'My rank',
  wdyj: 'My commission',
} as const

export const fxPackageProduct = {
  search_placeholder: 'Enter a product name',
  share_make: 'Earn up to',
} as const

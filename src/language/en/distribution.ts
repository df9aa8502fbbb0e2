export const distribution_center = {
  yjph: 'Commission ranking',
  tgdd: 'Promotion orders',
  title: 'Distribution centre',
  referrer: 'Referrer: ',
  myPromotion: 'My promotion',
  expect: 'Expected commission',
  canWithdraw: 'Available commission',
  total: 'Total commission',
  agentShop: 'Agent mall',
  withdrawal: 'Withdraw',
  myTeam: 'My team',
  commissionSubsidiary: 'Commissions',
  withdrawalSubsidiary: 'Withdrawals',
  rules: 'Distribution rules',
  noDistribution: 'This is for agents only',
  upDistribution: 'Become an agent',
  load: 'Loading',
  reviewRecordTips: 'A withdrawal is still under review',
  qxtj: 'Please add a phone number first',
  fxsc: 'Distribution mall',
  wdyj: 'My commission',
} as const

export const distribution_result = {
  title: 'Withdrawal',
  failText: 'Withdrawal refused',
  failReason: 'Reason',
  successText: 'Withdrawal approved',
  successText1: 'The money arrives within 3 working days',
  cashCard: 'Bank card',
  tail: 'Ending in',
  amount: 'Amount',
  complete: 'Done',
  auditText: 'Withdrawal under review',
  auditing: 'Please wait while we review it.',
} as const

export const distribution_tocashFlow = {
  title: 'Withdrawals',
  accumulative: 'Withdrawn in all',
  yuan: 'yuan',
  header: ['All', 'Pending', 'Approved', 'Refused'],
  withdrawal: 'Withdrawal',
  noFlow: 'No records yet',
  statusStr: ['Under review', 'Approved', 'Refused'],
} as const

export const distribution_flow = {
  title: 'Commissions',
  total: 'Total commission',
  yuan: 'yuan',
  status: 'Status: ',
  noFlow: 'No records yet',
  wff: 'Not paid',
  yff: 'Paid',
  ddly: 'Buyer',
  ddje: 'Order amount',
  ddbh: 'Order number',
  xdsj: 'Ordered at',
} as const

export const distribution_rule = {
  title: 'Agent rules',
} as const

export const distribution_team = {
  title: 'My team',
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

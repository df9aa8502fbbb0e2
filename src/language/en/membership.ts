export const vip = {
  title: 'Invite a member',
  preservation: 'Save',
  Saved_successfully: 'Saved',
  vipRights: ['Everything at ', '/10', 'Quick returns', 'Own events', 'Quick shipping', 'More offers'],
  card: 'Monthly ',
} as const

export const vip2 = {
  title: 'Tolva membership',
  Opening: 'Join',
  savings: 'and save up to ',
  year: ' yuan a year',
  exclusive: 'Exclusive',
  Enjoy: 'Members buy everything at ',
  Discount: '/10',
  element: 'yuan',
  ruel: 'Rules',
  cancel: 'Cancel',
  confirm: 'Confirm',
  settings: 'Set one',
  click: 'By tapping ',
  Payment: {
    0: 'How to pay',
  },
  button: ['Join', 'Renew', 'Upgrade', 'Join now', 'Renew now', 'Upgrade now'],
  privilege: ['member benefits', 'A season of member benefits', 'A year of member benefits'],
  card: {
    1: 'Quarterly ',
    2: 'Yearly ',
    3: 'A month of ',
  },
  Tips: [
    ' you accept the ',
    'Tolva membership agreement',
    'You have no payment password yet!',
    'You are a member already',
    'The payment failed!',
    'Paid',
    'Please enter the whole password!',
  ],
} as const

export const gradeUse = {
  title: 'How it works',
} as const

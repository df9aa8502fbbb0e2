export const freight_add = {
  title: 'Add a template',
  title1: 'Edit the template',
  title2: 'View the template',
  shipping_method: 'Delivery',
  name: 'Name',
  name_placeholder: 'Enter a name',
  rules: 'Freight rules',
  addRule: 'Add a rule',
  freight: ' yuan freight',
  setDefault: 'Make default',
  save: 'Save',
  del: 'Delete the template',
  nameTips: 'Enter the name of the template',
  ruleTips: 'Add a freight rule',
  hasSpecial: 'The name contains special characters',
  Tips: 'Note',
  TipsText: 'Delete this template?',
} as const

export const freight_rules = {
  title: 'Add a template',
  freight: 'Freight',
  freightPlacehold: 'Enter the freight',
  choose: 'Provinces',
  choosePlacehold: 'Choose provinces',
  save: 'Save',
} as const

export const freight_sheng = {
  title: 'Provinces',
  checkAll: 'All',
  save: 'Save',
  chooseTips: 'Choose provinces',
} as const

export const storeTransactionRecords = {
  tabList: ['Income', 'Expenses'],
} as const

export const tixian = {
  title: 'Withdrawal',
  money: 'Amount',
  s_charge: 'Fee',
  Bank_card: 'Bank card',
  add_date: 'Applied',
  refuse: 'Reason of the refusal',
  examine_date: 'Reviewed',
  deletes: 'Delete',
  Reapply: 'Apply again',
  Tips: ['In review', 'Completed', 'Refused and returned to the account'],
} as const

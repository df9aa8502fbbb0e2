export const skus = {
  kucun: 'Stock ',
  num: 'Quantity',
  confirm: 'Confirm',
  maxNum: 'That is the most you can buy.',
  stockTips: 'Out of stock, please choose another.',
} as const

export const skus = {
  kucun: 'Stock ',
  num: 'Quantity',
  confirm: 'Confirm',
  chooseTips: 'Please choose the options first',
  maxNum: 'That is the most you can buy.',
  minNum: 'That is the least you can buy.',
  stockTips: 'Out of stock, please choose another.',
} as const

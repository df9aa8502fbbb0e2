export const myWallet = {
  money: 'Balance',
  recharge: 'Top up',
  withdrawal: 'Withdraw',
  walletDetails: 'Transactions',
  haswithdrawal: 'A withdrawal is already pending',
  qxtj: 'Please add a phone number first',
} as const

export const recharge = {
  prompt: 'You can pay with your balance after a top-up',
  money: 'Amount (yuan)',
  paymentStyle: 'Choose how to pay',
  alipay: 'Alipay',
  weChat: 'WeChat Pay',
  btn: 'Top up now',
  toasts: {
    0: 'The least amount is',
    1: 'yuan, please try again!',
    2: 'Please enter an amount!',
    5: 'Topped up!',
  },
  hint: 'Notice',
  modalTips: ['The top-up failed, please try later', 'The payment failed. Back to my wallet!'],
} as const

export const rechargeSucess = {
  title: 'Topped up',
  text_p: 'Amount',
  card: 'Paid with',
  back_wx: 'WeChat Pay',
  back_ali: 'Alipay',
  title_p1: 'Withdrawal requested',
  text_p1: 'Amount',
  card1: 'Debit card',
  Tips: 'It is being reviewed, please wait',
  tail: 'ending in',
  Back_home: 'Home',
  Back_wallet: 'Back to the account',
} as const

export const putForward = {
  withdrawal: 'Amount',
  money_placeholder: 'Available (yuan): ',
  allBtn: 'Withdraw all',
  minWithdrawal: 'Minimum ',
  maxWithdrawal: 'maximum ',
  poundage: 'fee ',
  number: 'Card number',
  number_placeholder: 'Enter the card number',
  bank: 'Bank',
  bank_placeholder: 'Enter the bank',
  cardholder: 'Holder',
  cardholder_placeholder: "Enter the holder's name",
  verification: 'Code',
  verification_placeholder: 'Enter the SMS code',
  countdown: 'Again in',
  bottomBtn: 'Withdraw',
  noWithdraw: 'There is nothing to withdraw',
  moneyTips: [
    'The amount must be above',
    'yuan, please try again!',
    'That is more than your balance, please try again!',
    'That is more than the maximum, please try again!',
  ],
  bankTip: 'Wrong card number, please try again!',
  bankpTips: ['Please enter a valid card number!', 'Wrong card number, please try again!'],
  nameTip: 'Please enter a valid name!',
  telTip: 'Please enter a valid phone number!',
  tixianTip: 'Withdrawal requested!',
  yzmTip: 'Please ask for a code first!',
  telTip1: 'The phone number has changed, please check it!',
  wzTip: 'Please fill in everything!',
  branch: 'Branch',
  branch_placeholder: 'Enter the branch',
} as const

export const bankCard = {
  tjyhk: 'Add a bank card',
} as const

export const bankCardAdd = {
  qtxyhxx: 'The card for withdrawals',
  qrtj: 'Add',
  qrbj: 'Save',
  swmr: 'Make default',
} as const

export const bankCardDetail = {
  jcbd: 'Remove',
  bj: 'Edit',
  qrjb: 'Remove this bank card?',
} as const

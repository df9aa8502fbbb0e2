export const appName = 'VestraShop' as const

export const toload = {
  load: 'loading',
  loading: 'loading...',
} as const

export const loadMore = {
  contentText: {
    contentdown: 'Pull up shows more',
    contentrefresh: 'Being loaded...',
    contentnomore: "There's no more data",
  },
} as const

export const showLoading = {
  upLoading: 'On the cross...',
  waiting: 'Please later...',
  axiospaying: 'Requesting payment...',
  paying: 'Is pay...',
  loading: 'Loading...',
  axiosing: 'In the request...',
} as const

export const showModal = {
  hint: 'hint',
  hint1: 'Warm prompt',
  mima: 'Please set the payment password first',
  payFail: 'Payment failed, check order details',
  nomima: 'You have not set the password for your account.',
  loginNo: 'Failed to get login channel!',
  noTel: 'Please bind the phone number before withdrawing money!',
  submit: 'Do you commit the changes?',
  payFail1: 'Pay for failure',
  confirm: 'confirm',
  cancel: 'cancel',
  shareContent: "Let's use Tolvane!",
  delPro: 'Whether to delete this item',
  delOrder: 'Whether to close this order',
} as const

export const delModel = {
  text: 'Confirm to delete this address?',
  confirm: 'confirm',
} as const

export const paymodel = {
  iptPassword: 'Enter the payment password',
  forgot: 'Forgot password',
  del: 'delete',
  iSee: 'I see',
} as const

export const tolvapay = {
  paySuccess: 'payment success!',
  rechargeFail: 'Recharge failed!',
  hint: 'hint',
  payFail: 'Payment failed, check order details',
  pswdFail: 'You entered the wrong password, please reenter it',
  maxFail: 'The number of errors you have entered has reached the daily limit',
  mimaError: 'The number of password errors has reached the upper limit.',
} as const

export const tolvaneCommon = {
  noLogin: 'Not logged in, please login first',
} as const

export const tabBar = ['Home', 'Categories', 'Shopping', 'My'] as const

export const toasts = {
  request: {
    error: 'Request error',
  },
  landing: [
    'Correct format!',
    'The user name cannot be empty',
    'The password cannot be empty!',
    'Please enter a 6-16 digit password (combination of Numbers and letters)!',
    'Please enter your password!',
    'Please enter your confirmation password!',
    'The two inputs do not agree!',
    'Please enter the correct phone number!',
  ],
  bidding: {
    yjOk: 'Deposit paid successfully',
    shortfall: 'The balance is too low, please top it up',
    moneyOk: 'Please enter the correct amount',
    bidFailed: 'Bid failed',
  },
  distribution_center: {
    tvn_money: [
      'Withdrawal should be greater than ',
      ' yuan, please enter again',
      'The withdrawal amount must not be greater than the total amount',
    ],
    tvn_getcode: 'Please enter the correct cell phone number',
    tvn_submit: [
      'Withdrawal application successful',
      'Get the captcha first',
      'The input of mobile phone number is inconsistent',
      'Please fill in the complete information',
      'Please bind the bank card',
    ],
    tvn_saveimg: ['Save success', 'Save failed', 'Download failed'],
  },
  goodsDetailed: {
    shareOk: 'Share success',
    shareFail: 'Share the failure',
    szOk: 'Collection of success',
    addOk: 'Add successfully in shopping cart waiting for you oh ~',
    lqOk: 'Get the success',
    kucun: 'Insufficient inventory',
    choose: 'Please select the complete product specifications',
  },
  groupDetailed: {
    gocantuan: [
      'The activity is over and cannot be purchased',
      'Maximum participation per user ',
      ' time',
      'Cannot continue to join the group for this item',
    ],
    buy: [
      'The activity is over',
      'The activity has not started yet',
      'Each user can open at most',
      'group',
      'Cannot continue to open this item in a group',
    ],
    confirm: [
      'Insufficient inventory',
      'Please select the number of group members',
      'Please select the complete product specifications',
    ],
  },
  login: {
    fsOk: 'Send a success',
    fsFail: 'Short message sending frequency exceeds limit!',
    tel: 'Please enter your mobile phone number!',
    no_config: 'No SMS information set',
  },
  uploadPro: {
    setAttr: 'Please complete the above information first',
    check: ['Please fill in the cancellation address', 'Please fill in the complete information'],
    upOk: 'Uploaded successfully',
    cbjFail: 'The price is below cost',
  },
  order: {
    axios: [
      'This tour has been successful, please choose to join or open another tour',
      'This tour has failed. Please choose to join or open another tour',
      'Wait for the delivery',
      'Timeout closure',
    ],
    choosePay: 'Please select the mode of payment',
    setAdds: 'Please set the delivery address first',
    moneyMin: 'The amount is not enough to cover the price of the goods',
  },
  myOrder: {
    closeOk: 'Close the success',
    send: ['Please fill in the complete information', 'Successful delivery'],
    confirm: ['Operation is successful', 'Refuse to success', 'Refund success'],
  },
  orderDetailsr: {
    tolvaPayThree: [
      'Please select the mode of payment',
      'Please select store',
      'Failed to create order. Please try again later',
    ],
  },
} as const

export const tvnauthorize = {
  pleaseLogin: 'Please log in!',
} as const

export const ruleModal = {
  btn: 'I see',
} as const

export const index = {
  In: ' seconds to go',
} as const

export const datatime = {
  hour: 'h',
  min: 'min',
  second: '',
} as const

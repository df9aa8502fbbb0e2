export const my = {
  toLogin: 'Sign in / Register',
  couponNum: 'Coupons',
  integralNum: 'Points',
  messageNum: 'Messages',
  myOrder: 'My orders',
  seeOrder: 'All orders',
  dfk_order: 'To pay',
  dfh_order: 'To ship',
  dsh_order: 'To receive',
  dpj_order: 'To review',
  th_order: 'Refunds',
  my_seckill: 'My flash sales',
  my_exchange: 'My exchanges',
  my_distribution: 'Distribution centre',
  service: 'Customer service',
  bingd_phone: 'Link a phone',
} as const

export const myinfo = {
  Avatar_settings: 'Picture',
  My_nickname: 'Name',
  My_mobile: 'Phone',
  My_sex: 'Sex',
  data: 'Date of birth',
  change: 'Choose a date',
  modify_nickname: 'Change name',
  cancel: 'Cancel',
  determine: 'Confirm',
  Tips: 'Note',
  Tips_birthday: 'Your birthday can be set only once. Go on?',
  nickname: ['A name has six characters at most!', 'That is your name already!', 'Please enter a name!'],
  upload_seccess: 'Uploaded',
} as const

export const setUp = {
  title: 'Settings',
  bindPhone: 'Link a phone',
  changePhone: 'Change phone',
  bindPswd: 'Set login password',
  changePswd: 'Change login password',
  bindPaypswd: 'Set payment password',
  changePaypswd: 'Change payment password',
  bottomBtn: 'Sign out',
  noBind: 'Please link a phone number first',
} as const

export const setup2 = {
  changePhone: {
    phone_placeholder: 'Enter a valid phone number',
    code_placeHolder: 'Enter a valid SMS code',
    confirm: 'Confirm',
    Tips: {
      1: 'No valid phone number was given!',
      2: 'Please fill in every field!',
      3: 'Wrong code!',
      4: 'That is your present number. Please enter another!',
      5: 'Changed!',
    },
  },
  loginPass: {
    code_placeHolder: 'Enter the SMS code',
    again: ' until the next code',
    pass_placeHolder: 'New password of 6-16 characters',
    new_password: 'Repeat the new password',
    confirm: 'Confirm',
    Tips: {
      2: 'Please check your entries!',
      3: 'Use 6-15 digits or letters!',
      4: 'The passwords differ!',
      6: 'Saved!',
    },
  },
  payment: {
    title: 'Set payment password',
    pay_pass: 'Payment password of 6 digits',
    confirm_pass: 'Repeat the payment password',
    Tips: { 2: 'Use digits only!', 3: 'The passwords differ!', 4: 'Use six digits!', 5: 'Saved!' },
  },
  paymentPass: {
    title: 'Change payment password',
    pay_pass: 'New password of 6 digits',
    confirm_pass: 'Repeat the new password',
    Tips: { 1: 'Use six digits', 2: 'The passwords differ!', 3: 'Please check your entries!', 5: 'Changed!' },
  },
} as const

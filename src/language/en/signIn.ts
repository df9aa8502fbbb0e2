export const login = {
  topRight: 'Sign up',
  or: 'or',
  page1: {
    title: 'Sign in with a password',
    zhanghao_placeHolder: 'Enter your account',
    mima_placeHolder: 'Enter your password',
    forgot: 'Forgot your password',
    topBtn: 'Sign in',
    bottomBtn: 'Sign in with a code',
  },
  page2: {
    title: 'Sign in with a code',
    tel_placeHolder: 'Enter your phone number',
    code_placeHolder: 'Enter the code',
    countdown: 'Resend in',
    topBtn: 'Sign in',
    bottomBtn: 'Sign in with a password',
  },
  bottomIcon: 'Other ways to sign in or up',
  nopassword: 'Account and password are required',
  loginSuc: 'Signed in!',
  yzmTips: 'Get a code first!',
  yzmEmpty: 'The code is required!',
  telTips: 'Wrong phone number!',
  yzmTips1: 'Enter the whole code!',
} as const

export const register = {
  topRight: 'Sign in',
  title: 'Sign up',
  zhanghao_placeHolder: 'Account (6-15 letters or digits)',
  mima1_placeHolder: 'New password (6-16 characters)',
  mima2_placeHolder: 'Enter the password again',
  tel_placeHolder: 'Enter your phone number',
  code_placeHolder: 'Enter the code',
  btn: 'Sign up',
  zhanghaoTips: 'An account has 6-15 letters or digits!',
  mimaTips1: 'A password has 6-15 letters or digits!',
  mimaTips2: 'The confirmation differs from the password',
  registerOk: 'Signed up!',
  telTips: 'Enter a valid phone number!',
  yzmTips: 'Wrong code!',
  mimaTips3: 'The passwords differ. Enter them again!',
  wanzhengTips: 'Fill in every field!',
} as const

export const retrievepassword = {
  zhanghao_placeHolder: 'Enter your account',
  nextBtn: 'Next',
  code_placeHolder: 'Code',
  mima1_placeHolder: 'Password (6-15 letters or digits)',
  mima2_placeHolder: 'Confirm the new password',
  saveBtn: 'Save',
  captchaEmpty: 'The code is required!',
  captchaFail: 'Wrong code!',
  zhanghaoTips: 'This account has no phone number',
  mimaTips1: 'The passwords differ. Enter them again!',
  mimaTips2: 'That is not a valid password!',
  noGetCaptcha: 'No code could be sent. Try again later.',
} as const

export const userAgreement = {
  title: 'User agreement',
} as const

/**
 * Chinese texts for signing in, registering, resetting a password and the user agreement. `login`
 * covers two forms, `page1` by password and `page2` by code, and the `bottomBtn` of one names the
 * other. In the same way `topRight` in `login` names registration, and in `register` it names
 * sign-in. Validation messages stand beside the labels of their form.
 */
export const login = {
  topRight: '注册',
  or: '或',
  page1: {
    title: '密码登录',
    zhanghao_placeHolder: '请输入账号',
    mima_placeHolder: '请输入密码',
    forgot: '忘记密码',
    topBtn: '登录',
    bottomBtn: '验证码登录',
  },
  page2: {
    title: '验证码登录',
    tel_placeHolder: '请输入手机号',
    code_placeHolder: '请输入验证码',
    countdown: '后可重获',
    topBtn: '登录',
    bottomBtn: '密码登录',
  },
  bottomIcon: '其他登录/注册方式',
  nopassword: '账号或密码不能为空',
  loginSuc: '登录成功！',
  yzmTips: '请先获取验证码！',
  yzmEmpty: '验证码不能为空！',
  telTips: '手机号码输入错误！',
  yzmTips1: '请输入完整的验证码！',
} as const

export const register = {
  topRight: '登录',
  title: '注册',
  zhanghao_placeHolder: '请输入账号（6-15位字母或数字）',
  mima1_placeHolder: '请输入6-16位数的新密码',
  mima2_placeHolder: '请再次输入密码',
  tel_placeHolder: '请输入手机号',
  code_placeHolder: '请输入验证码',
  btn: '注册',
  zhanghaoTips: '请输入6-15位数字或字母账号！',
  mimaTips1: '请输入6-15位数字或字母密码！',
  mimaTips2: '确认密码与密码不一致',
  registerOk: '注册成功！',
  telTips: '请输入正确的手机号码！',
  yzmTips: '验证码输入错误！',
  mimaTips3: '两次密码输入不一致，请重新输入！',
  wanzhengTips: '请填写完整信息！',
} as const

/**
 * Equal key names do not mean equal texts across these objects: `mimaTips1` is the mismatch
 * message here, but the format message in `register`.
 */
export const retrievepassword = {
  zhanghao_placeHolder: '请输入账号',
  nextBtn: '下一步',
  code_placeHolder: '验证码',
  mima1_placeHolder: '请输入6-15位数字或字母密码!',
  mima2_placeHolder: '确认新密码',
  saveBtn: '保存',
  captchaEmpty: '验证码不能为空！',
  captchaFail: '验证码输入错误！',
  zhanghaoTips: '该账号未绑定手机号',
  mimaTips1: '两次密码输入不一致，请重新输入！',
  mimaTips2: '密码格式错误！',
  noGetCaptcha: '获取验证码失败，请稍后再试。',
} as const

export const userAgreement = {
  title: '用户协议',
} as const

/**
 * Chinese texts for the wallet: balance, recharge, withdrawal and bank cards. Messages with an
 * amount are stored as the parts before and after it, so both parts have to be changed together.
 */
export const myWallet = {
  money: '账户余额',
  recharge: '充值',
  withdrawal: '提现',
  walletDetails: '钱包明细',
  haswithdrawal: '已有一笔提现申请中',
  qxtj: '请先添加手机号',
} as const

/**
 * `toasts` is an object with the keys 0, 1, 2 and 5, so 3 and 4 yield undefined. Keys 0 and 1
 * enclose the minimum, as in “充值金额不小于10元,请重新输入!”.
 */
export const recharge = {
  prompt: '充值以后可以使用余额进行交易支付',
  money: '充值金额(元)',
  paymentStyle: '请选择支付方式',
  alipay: '支付宝',
  weChat: '微信支付',
  btn: '立即充值',
  toasts: {
    0: '充值金额不小于',
    1: '元,请重新输入!',
    2: '请输入充值金额！',
    5: '充值成功！',
  },
  hint: '提示',
  modalTips: ['充值失败,请稍后再试', '支付失败，返回我的钱包！'],
} as const

/**
 * Serves two results. The plain `title`, `text_p` and `card` speak of a recharge, while
 * `title_p1`, `text_p1` and `card1` speak of a withdrawal that has been applied for.
 */
export const rechargeSucess = {
  title: '充值成功',
  text_p: '充值金额',
  card: '充值方式',
  back_wx: '微信支付',
  back_ali: '支付宝支付',
  title_p1: '提现申请提交成功',
  text_p1: '提现金额',
  card1: '储蓄卡',
  Tips: '加速审核中，请耐心等待',
  tail: '尾号',
  Back_home: '返回首页',
  Back_wallet: '返回账户',
} as const

/**
 * In `moneyTips` the first two entries enclose the minimum amount. The other two are whole
 * sentences, one for exceeding the balance and one for exceeding the maximum withdrawal.
 */
export const putForward = {
  withdrawal: '提现金额',
  money_placeholder: '可提现金额(元)为',
  allBtn: '全部提现',
  minWithdrawal: '最小提现金额',
  maxWithdrawal: '最大提现金额',
  poundage: '提现手续费',
  number: '银行卡号',
  number_placeholder: '请输入银行卡号',
  bank: '开户银行',
  bank_placeholder: '请输入银行名称',
  cardholder: '持卡人',
  cardholder_placeholder: '请输入持卡人姓名',
  verification: '验证码',
  verification_placeholder: '请输入手机验证码',
  countdown: '后可重获',
  bottomBtn: '确认提现',
  noWithdraw: '您暂时没有可提现金额',
  moneyTips: [
    '提现金额需大于',
    '元,请重新输入!',
    '提现金额不能大于总金额，请重新输入!',
    '提现金额不能大于最大提现金额，请重新输入!',
  ],
  bankTip: '银行卡号输入错误，请重新输入！',
  bankpTips: ['请输入合法的银行卡号！', '银行卡号输入错误，请重新输入！'],
  nameTip: '请输入合法的姓名！',
  telTip: '请输入正确的手机号码！',
  tixianTip: '提现申请成功！',
  yzmTip: '请先获取验证码！',
  telTip1: '手机号码输入不一致,请确认后提交！',
  wzTip: '请填写完整信息！',
  branch: '开户支行',
  branch_placeholder: '请输入开户支行',
} as const

export const bankCard = {
  tjyhk: '添加银行卡',
} as const

export const bankCardAdd = {
  qtxyhxx: '填写提现银行卡信息',
  qrtj: '确认添加',
  qrbj: '确认编辑',
  swmr: '设为默认',
} as const

export const bankCardDetail = {
  jcbd: '解除绑定',
  bj: '编辑',
  qrjb: '确认解除绑定该银行卡吗',
} as const

/**
 * Holds the shop's name, the tab labels and the Chinese texts of loading indicators, dialogs and
 * toasts, as constants without logic. `index.ts` passes them on with `export *`, so a name here
 * must not also be exported by another module listed there, or it becomes ambiguous. `as const`
 * makes the values read-only to the type checker and keeps their literal types. Array entries are
 * known by position alone, so a new one belongs at the end.
 */
export const appName = 'Vestra商城' as const

export const toload = {
  load: '加载中',
  loading: '加载中...',
} as const

/**
 * The three states of a list's footer: more can be pulled up, a load is running, and nothing is
 * left.
 */
export const loadMore = {
  contentText: {
    contentdown: '上拉显示更多',
    contentrefresh: '正在加载...',
    contentnomore: '没有更多数据了',
  },
} as const

export const showLoading = {
  upLoading: '上传中...',
  waiting: '请稍后...',
  axiospaying: '正在请求支付...',
  paying: '正在支付...',
  loading: '加载中...',
  axiosing: '请求中...',
} as const

export const showModal = {
  hint: '提示',
  hint1: '温馨提示',
  mima: '请先设置支付密码',
  payFail: '支付失败,查看订单详情',
  nomima: '您的账号还未设置密码，是否前往设置？',
  loginNo: '获取登录通道失败！',
  noTel: '请先绑定手机号再提现！',
  submit: '是否提交修改？',
  payFail1: '支付失败',
  confirm: '确认',
  cancel: '取消',
  shareContent: '一起来用Tolva电商吧！',
  delPro: '是否删除此商品',
  delOrder: '是否关闭此订单',
} as const

export const delModel = {
  text: '确认将这个地址删除？',
  confirm: '确认',
} as const

export const paymodel = {
  iptPassword: '输入支付密码',
  forgot: '忘记密码',
  del: '删除',
  iSee: '我知道了',
} as const

/**
 * `hint` and `payFail` repeat texts of `showModal`, so a change of wording has to be made in both
 * places.
 */
export const tolvapay = {
  paySuccess: '支付成功！',
  rechargeFail: '充值失败！',
  hint: '提示',
  payFail: '支付失败,查看订单详情',
  pswdFail: '您输入密码错误,请重新输入',
  maxFail: '你输入的错误次数已达当日上限，请使用其它支付方式进行付款',
  mimaError: '密码错误次数达到上限上限，请明日再来',
} as const

export const tolvaneCommon = {
  noLogin: '未登录，请先登录',
} as const

/**
 * The order is home, products, cart, own account. A label has no other tie to its tab than this
 * position.
 */
export const tabBar = ['首页', '产品', '购物车', '我的'] as const

/**
 * Some arrays mix fragments with whole sentences. In `tvn_money` the first two enclose an amount,
 * as in “提现金额需大于10元,请重新输入!”, while the third stands alone. In `groupDetailed.buy` the entries 2
 * and 3 enclose a count, as in “每位用户最多能开3个团”.
 */
export const toasts = {
  request: {
    error: '请求出错',
  },
  landing: [
    '格式正确！',
    '用户名不能为空',
    '密码不能为空！',
    '请输入6-16位数密码（数字和字母组合）！',
    '请输入密码！',
    '请输入确认密码！',
    '两次输入不一致！',
    '请输入正确的手机号！',
  ],
  bidding: {
    yjOk: '上交押金成功！',
    shortfall: '余额不足，请充值',
    moneyOk: '请输入正确的金额',
    bidFailed: '出价失败',
  },
  distribution_center: {
    tvn_money: ['提现金额需大于', '元,请重新输入!', '提现金额不能大于总金额，请重新输入!'],
    tvn_getcode: '请输入正确的手机号码！',
    tvn_submit: [
      '提现申请成功！',
      '请先获取验证码！',
      '手机号码输入不一致,请确认后提交！',
      '请填写完整信息！',
      '请绑定银行卡！',
    ],
    tvn_saveimg: ['保存成功', '保存失败', '下载失败'],
  },
  goodsDetailed: {
    shareOk: '分享成功!',
    shareFail: '分享失败!',
    szOk: '收藏成功！',
    addOk: '添加成功，在购物车等您哦~',
    lqOk: '领取成功',
    kucun: '库存不足',
    choose: '请选择完整的商品规格！',
  },
  groupDetailed: {
    gocantuan: ['活动已结束，无法购买！', '每位用户最多参团', '次！', '不能继续参加此商品的拼团！'],
    buy: ['活动已结束，无法购买', '活动暂未开始，无法购买', '每位用户最多能开', '个团', '不能继续开此商品的拼团'],
    confirm: ['库存不足', '请选择拼团人数', '请选择完整的商品规格'],
  },
  login: {
    fsOk: '发送成功',
    fsFail: '短信发送频率超限!',
    tel: '请输入手机号码!',
    no_config: '暂无设置短信信息',
  },
  uploadPro: {
    setAttr: '请先完善以上的信息',
    check: ['请填写核销地址', '请填写完整信息'],
    upOk: '上传成功',
    cbjFail: '售价低于成本价',
  },
  order: {
    axios: ['此团已成功，请重新选择参团或开团', '此团已失败，请重新选择参团或开团', '等待发货', '超时关闭'],
    choosePay: '请选择支付方式',
    setAdds: '请先设置收货地址',
    moneyMin: '金额不足以支付商品价格',
  },
  myOrder: {
    closeOk: '关闭成功',
    send: ['请填写完整信息', '发货成功'],
    confirm: ['操作成功', '拒绝成功', '退款成功'],
  },
  orderDetailsr: {
    tolvaPayThree: ['请选择支付方式', '请选择门店', '创建订单失败,请稍后再试'],
  },
} as const

export const tvnauthorize = {
  pleaseLogin: '请登录！',
} as const

export const ruleModal = {
  btn: '我知道了',
} as const

/**
 * Follows a number of seconds, as in “3秒后进入”.
 */
export const index = {
  In: '秒后进入',
} as const

export const datatime = {
  hour: '时',
  min: '分',
  second: '秒',
} as const

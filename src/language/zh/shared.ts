export const appName = 'Vestra商城' as const

export const toload = {
  load: '加载中',
  loading: '加载中...',
} as const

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
  paying1: '支付中...',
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
  noCantuan: '无法继续参团,需要参加其它团吗?',
  payFail2: '支付失败，请重试',
  confirm: '确认',
  cancel: '取消',
  shareContent: '一起来用Tolva电商吧！',
  delPro: '是否删除此商品',
  delOrder: '是否关闭此订单',
} as const

export const delModel = {
  text: '确认将这个地址删除？',
  cancel: '取消',
  confirm: '确认',
} as const

export const paymodel = {
  iptPassword: '输入支付密码',
  forgot: '忘记密码',
  del: '删除',
  iSee: '我知道了',
} as const

export const tolvapay = {
  paySuccess: '支付成功！',
  rechargeFail: '充值失败！',
  hint: '提示',
  payFail: '支付失败,查看订单详情',
  paying: '支付中...',
  pswdFail: '您输入密码错误,请重新输入',
  maxFail: '你输入的错误次数已达当日上限，请使用其它支付方式进行付款',
  networkError: '网络错误，请稍后再试',
  fullPswd: '请输入完整密码！',
  payFail1: '支付失败,订单已生成，可以在订单列表中查看',
  noAccess: '网络繁忙，支付失败  订单已生成，可以在订单列表中查看',
  mimaError: '密码错误次数达到上限上限，请明日再来',
} as const

export const tolvaneCommon = {
  noLogin: '未登录，请先登录',
  forFailure: '获取失败',
  iosFail: 'ios暂不支持虚拟支付',
} as const

export const tabBar = ['首页', '产品', '购物车', '我的'] as const

export const toasts = {
  copyText: {
    success: '复制成功',
  },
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
  authorized: {
    refused: '授权拒绝',
    success: '授权成功',
    failure: '授权失败',
    reLoginFailed: '重新登陆失败',
    noUser: '用户不存在！',
    logonException: '登陆异常，请联系管理员！',
  },
  bidding: {
    copyOk: '复制分享链接成功！',
    copyFail: '复制分享链接失败！',
    payOk: '支付成功！',
    yjOk: '上交押金成功！',
    moneyOk: '请输入正确的金额',
    bidFailed: '出价失败',
  },
  distribution_center: {
    tvn_money: ['提现金额需大于', '元,请重新输入!', '提现金额不能大于总金额，请重新输入!'],
    tvn_bank: '银行卡号输入错误，请重新输入！',
    tvn_bank_p: ['请输入合法的银行卡号！', '银行卡号输入错误，请重新输入！'],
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
    shareWay: ['微信', '朋友圈', '二维码分享'],
  },
  groupDetailed: {
    shareOk: '分享成功!',
    shareFail: '分享失败!',
    gocantuan: ['活动已结束，无法购买！', '每位用户最多参团', '次！', '不能继续参加此商品的拼团！'],
    downEWM: ['保存图片成功', '保存图片失败'],
    reduce: ['请选择完整商品规格', '请选择完整拼团人数', '数量已经减少到最低了哦'],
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
    changeActive: ['该商品有未完成的订单，无法修改活动类型', '该商品有参与插件活动，无法修改活动类型'],
    check: ['请填写核销地址', '请填写完整信息'],
    upOk: '上传成功',
    cbjFail: '售价低于成本价',
  },
  order: {
    send: '发货成功',
    confirm: ['该产品规格库存不足', '请选择完整的商品规格'],
    axios: ['此团已成功，请重新选择参团或开团', '此团已失败，请重新选择参团或开团', '等待发货', '超时关闭'],
    txfh: '已提醒卖家发货！',
    submit: [
      '您输入密码错误，请重试',
      '您输入密码错误，请明天再使用钱包支付',
      '请输入完整密码！',
      '你输入的错误次数已达当日上限，请使用其它支付方式进行付款',
    ],
    payOk: '支付成功',
    choosePay: '请选择支付方式',
    yueFail: '余额不足，请选择其它支付方式',
    qxOk: '取消成功',
    yfh: '卖家已发货',
    delOk: '删除成功',
    submitTwo: [
      '拼团活动已经结束',
      '此商品秒杀数已达上限',
      '此秒杀商品已经超过秒杀时间',
      '参团数已达上限',
      '开团数已达上限',
      '不可重复参加此商品的团',
      '不可重复开此商品的团',
      '你已经参加过该团',
      '收货成功',
      '拼团活动已经结束',
    ],
    back_click: ['请不要频繁点击提醒', '已提醒卖家发货'],
    changeValue: '已超过最大金额',
    copyOk: '复制成功',
    setAdds: '请先设置收货地址',
    errorTip: '未知错误',
    moneyMin: '金额不足以支付商品价格',
  },
  myOrder: {
    showFhDiv: '请选择发货商品',
    closeOk: '关闭成功',
    send: ['请填写完整信息', '发货成功'],
    confirm: ['操作成功', '拒绝成功', '退款成功'],
  },
  orderDetailsr: {
    tolvaPayThree: ['请选择支付方式', '请选择门店', '创建订单失败,请稍后再试'],
    maxTip: '已超过最大金额',
    moneyMin: '金额不足以支付商品价格',
    chooseStore: '请选择门店',
    seckillFail: '手速慢了哦，已经就被抢完了',
    shdz: '请完善收货地址',
    notCoupon: '不能使用该优惠券',
  },
} as const

export const tvnauthorize = {
  pleaseLogin: '请登录！',
} as const

export const ruleModal = {
  btn: '我知道了',
} as const

export const index = {
  In: '秒后进入',
} as const

export const datatime = {
  hour: '时',
  min: '分',
  second: '秒',
} as const

export const my = {
  toLogin: '登录/注册',
  couponNum: '优惠券',
  integralNum: '积分',
  messageNum: '消息',
  myOrder: '我的订单',
  seeOrder: '全部订单',
  dfk_order: '待付款',
  dfh_order: '待发货',
  dsh_order: '待收货',
  dpj_order: '待评价',
  th_order: '退款/售后',
  my_seckill: '我的秒杀',
  my_exchange: '我的兑换',
  my_distribution: '分销中心',
  service: '在线客服',
  bingd_phone: '关联手机号',
} as const

export const myinfo = {
  Avatar_settings: '头像设置',
  My_nickname: '姓名',
  My_mobile: '手机号',
  My_sex: '性别',
  data: '出生日期',
  change: '请选择日期',
  modify_nickname: '修改昵称',
  cancel: '取消',
  determine: '确认',
  Tips: '提示',
  Tips_birthday: '生日只可以设置一次，是否确定修改？',
  nickname: ['昵称最长只能六位！', '昵称已存在，请重新输入！', '请输入昵称！'],
  upload_seccess: '上传成功',
} as const

export const setUp = {
  title: '设置',
  bindPhone: '绑定手机号',
  changePhone: '修改手机号',
  bindPswd: '设置登录密码',
  changePswd: '修改登录密码',
  bindPaypswd: '设置支付密码',
  changePaypswd: '修改支付密码',
  bottomBtn: '退出登录',
  noBind: '您未绑定手机号码，请先绑定手机号',
} as const

export const setup2 = {
  changePhone: {
    phone_placeholder: '请输入有效的手机号码',
    code_placeHolder: '请输入有效的手机验证码',
    confirm: '确认',
    Tips: {
      1: '未获取到正确的手机号码！',
      2: '请填写完整信息！',
      3: '验证码错误！',
      4: '您输入的手机号码与原号码相同，请重新输入！',
      5: '修改成功！',
    },
  },
  loginPass: {
    code_placeHolder: '请输入手机验证码',
    again: '后再次获取',
    pass_placeHolder: '请输入6-16位数的新密码',
    new_password: '请确认新密码',
    confirm: '确认',
    Tips: { 2: '请填写正确信息！', 3: '请输入6-15位数字或字母密码！', 4: '两次密码输入不一致！', 6: '设置成功！' },
  },
  payment: {
    title: '设置支付密码',
    pay_pass: '请输入6位支付密码',
    confirm_pass: '确认支付密码',
    Tips: { 2: '支付密码全部由数字组成！', 3: '两次密码输入不一致！', 4: '请设置六位数密码！', 5: '设置成功！' },
  },
  paymentPass: {
    title: '修改支付密码',
    pay_pass: '请输入6位数新密码',
    confirm_pass: '请确认新密码',
    Tips: { 1: '请输入6位数字密码', 2: '两次密码输入不一致！', 3: '请填写正确信息！', 5: '修改成功！' },
  },
} as const

/**
 * Chinese texts for the membership card and for buying, renewing or upgrading a membership. They
 * are constants without logic. The array entries have no key but their position, so inserting or
 * reordering one changes what a given index yields.
 */
export const vip = {
  title: '会员分享',
  preservation: '保存',
  Saved_successfully: '保存成功',
  vipRights: ['全场', '折', '快速退货', '活动专属', '快速发货', '其它优惠'],
  card: '月卡',
} as const

/**
 * `button` holds two runs of three in the same order, open, renew and upgrade: index 1 is “续费”,
 * and 1 + 3 gives its immediate form “立即续费”.
 */
export const vip2 = {
  title: 'Tolva电商会员',
  Opening: '开通',
  savings: '预计最高可省',
  year: '元/年',
  exclusive: '专属',
  Enjoy: '开通即享全场商品',
  Discount: '折优惠',
  element: '元',
  ruel: '使用规则',
  cancel: '取消',
  confirm: '确认',
  settings: '去设置',
  click: '点击',
  Payment: {
    0: '支付方式',
  },
  button: ['开通', '续费', '升级', '立即开通', '立即续费', '立即升级'],
  privilege: ['会员特权', '享一季会员特权', '享一年会员特权'],
  card: {
    1: '季卡',
    2: '年卡',
    3: '享一月',
  },
  Tips: [
    '按钮即代表已同意',
    '《Tolva电商会员服务协议》',
    '无支付密码，前往设置！',
    '您已经是会员了',
    '支付失败！',
    '支付成功',
    '请输入完整密码！',
  ],
} as const

export const gradeUse = {
  title: '使用说明',
} as const

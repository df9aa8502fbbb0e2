export const distribution_center = {
  yjph: '佣金排行',
  tgdd: '推广订单',
  title: '分销中心',
  referrer: '推荐人：',
  myPromotion: '我的推广',
  expect: '预计佣金',
  canWithdraw: '可提现佣金',
  total: '累计佣金',
  agentShop: '代理商城',
  withdrawal: '去提现',
  myTeam: '我的团队',
  commissionSubsidiary: '佣金明细',
  withdrawalSubsidiary: '提现明细',
  rules: '分销规则',
  noDistribution: '您暂无权限请升级成为代理',
  upDistribution: '立即升级成为代理',
  load: '加载中',
  reviewRecordTips: '您还有一笔正在审核中的提现记录！',
  qxtj: '请先添加手机号',
  fxsc: '分销商城',
  wdyj: '我的佣金',
} as const

export const distribution_result = {
  title: '提现',
  failText: '提现申请失败',
  failReason: '审核失败原因',
  successText: '提现申请成功',
  successText1: '提现金额将在3个工作日内到账，请注意查收',
  cashCard: '提现银行卡',
  tail: '尾号',
  amount: '提现金额',
  complete: '完成',
  auditText: '提现申请审核中',
  auditing: '正在审核中，请耐心等待。',
} as const

export const distribution_tocashFlow = {
  title: '提现明细',
  accumulative: '累计提现佣金',
  yuan: '元',
  header: ['全部', '待审核', '审核通过', '审核失败'],
  withdrawal: '提现',
  noFlow: '您还没有任何记录~',
  statusStr: ['审核中', '审核成功', '审核失败'],
} as const

export const distribution_flow = {
  title: '佣金明细',
  total: '总佣金',
  yuan: '元',
  status: '发放状态：',
  noFlow: '您还没有相关记录~',
  wff: '未发放',
  yff: '已发放',
  ddly: '订单来源',
  ddje: '订单金额',
  ddbh: '订单编号',
  xdsj: '下单时间',
} as const

export const distribution_rule = {
  title: '代理规则',
} as const

export const distribution_team = {
  title: '我的团队',
  level: '分销等级：',
  lower: '下级代理',
  noteam: '暂时还没有下级哦',
  load: '加载中',
} as const

export const fxRanking = {
  jr: '今日',
  bz: '本周',
  by: '本月',
  bn: '本年',
  wdpm: '我的排名',
  wdyj: '我的佣金',
} as const

export const fxPackageProduct = {
  search_placeholder: '请输入商品名称',
  share_make: '最高可赚',
} as const

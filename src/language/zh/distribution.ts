export const distribution_center = {
  noDistribution: '您暂无权限请升级成为代理',
  upDistribution: '立即升级成为代理',
} as const

export const distribution_result = {
  title: '提现',
  failText: '提现申请失败',
  failReason: '审核失败原因',
  successText: '提现申请成功',
  successText1: '提现金额将在3个工作日内到账，请注意查收',
  amount: '提现金额',
  complete: '完成',
  auditText: '提现申请审核中',
  auditing: '正在审核中，请耐心等待。',
} as const

export const distribution_tocashFlow = {
  noFlow: '您还没有任何记录~',
} as const

export const distribution_flow = {
  noFlow: '您还没有相关记录~',
  wff: '未发放',
  yff: '已发放',
  ddly: '订单来源',
  ddje: '订单金额',
  ddbh: '订单编号',
  xdsj: '下单时间',
} as const

export const distribution_team = {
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

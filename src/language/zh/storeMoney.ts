/**
 * Chinese texts for freight templates, the store's transaction records and withdrawal details.
 * `title`, `title1` and `title2` head the same template form for adding, editing and viewing.
 */
export const freight_add = {
  title: '添加模板',
  title1: '编辑模板',
  title2: '查看模板',
  shipping_method: '配送方式',
  name: '模板名称',
  name_placeholder: '请输入模板名称',
  rules: '运费规则',
  addRule: '添加规则',
  freight: '元运费',
  setDefault: '设为默认',
  save: '保存',
  del: '删除模板',
  nameTips: '请输入运费模板名称',
  ruleTips: '请添加运费规则',
  hasSpecial: '模板名称包含特殊字符',
  Tips: '提示',
  TipsText: '是否删除此模板',
} as const

export const freight_rules = {
  title: '添加模板',
  freight: '运费',
  freightPlacehold: '请输入运费',
  choose: '选择省份',
  choosePlacehold: '请选择省份',
  save: '保存',
} as const

export const freight_sheng = {
  title: '选择省份',
  checkAll: '全选',
  save: '保存',
  chooseTips: '请选择省份',
} as const

/**
 * Income comes first, then expenses; the position is what tells the two tabs apart.
 */
export const storeTransactionRecords = {
  tabList: ['收入', '支出'],
} as const

/**
 * `Tips` lists the three outcomes of a request in the order under review, completed, and refused
 * with the money returned to the account.
 */
export const tixian = {
  title: '提现详情',
  money: '提现金额',
  s_charge: '提现手续费',
  Bank_card: '提现银行卡',
  add_date: '申请时间',
  refuse: '审核失败原因',
  examine_date: '审核时间',
  deletes: '删除',
  Reapply: '重新申请',
  Tips: ['审核中', '已完成', '审核失败，已退回账户'],
} as const

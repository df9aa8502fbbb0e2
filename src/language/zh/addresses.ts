export const addAddress = {
  consignee: '收货人',
  consignee_placeholder: '请输入收货人名称',
  contactinfo: '联系方式',
  contactinfo_placeholder: '请输入电话号码',
  region: '所在地区',
  region_placeholder: '请选择所在地区',
  addressinfo: '详细地址',
  addressinfo_placeholder: '请输入详细地址',
  saveBtn: '保存',
  complete_info: '请填写完整信息！',
  Receiving_verification: '收货人姓名包含特殊字符！',
  add_success: '添加成功！',
  modify_success: '修改成功！',
} as const

export const chooseAddress = {
  claim: '自提',
  courier: '快递',
  selectStore: '请选择门店',
  addAddress: '手动添加地址',
} as const

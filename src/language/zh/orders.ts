/**
 * Chinese texts for parcel tracking, the message list and return shipments, held as read-only
 * constants.
 */
export const expressage = {
  logistics_tips: '暂时还没有物流信息哦',
  loading_fail: '数据加载失败！',
  copy_success: '复制成功',
} as const

/**
 * Several entries are fragments that read as a sentence around a number: `share`, 8, `Messages`
 * gives “共有8条信息”, and `delSuc1`, 2, `delSuc2` gives “成功删除2条消息”.
 */
export const message = {
  share: '共有',
  Messages: '条信息',
  Yes: '有',
  Unread: '条未读',
  One_read: '一键已读',
  edit: '编辑',
  complete: '完成',
  System_message: '系统消息',
  View_details: '查看详情',
  no_message: '您还没有收到消息哦~',
  deletes: '删除',
  noLogin: '未登录，请先登录',
  timeout: '账号登录超时,请重新登录！',
  failGet: '获取失败，请重试',
  wantDel: '请选择需要删除的消息！',
  delSuc1: '成功删除',
  delSuc2: '条消息',
} as const

export const expressageb = {
  logistics: '物流单号',
  logistics1: '商家退换物流',
} as const

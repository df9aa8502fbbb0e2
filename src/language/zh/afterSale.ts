export const returnGoods = {
  only: '仅退款',
  Return_refund: '退货退款',
  exchange: '换货',
  Tips: ['未收到货，或与客服协商同意仅退款', '已收到货，需要退还已收到的货物', '确认收货，需要更换已收到的货物'],
} as const

export const refund = {
  title: '申请售后',
  amount: '退款金额',
  most: '最多',
  r_status: ['退款说明', '申请原因', '退款', '售后', '退款信息', '售后信息'],
  input_placeholder: '最多200字',
  upload: '上传凭证',
  Upload3: '上传3张',
  Submit: '提交',
  Trade_name: '商品名称',
  order_number: '订单号',
  apply: '申请时间',
  amount_type: '退款类型',
  explain: '退款说明',
  Tips: [
    '申请提交成功',
    '请耐心等待工作人员审核',
    '提交成功',
    '网络繁忙！',
    '请填写申请原因！',
    '请上传图片！',
    '字数已达到极限！',
  ],
} as const

export const evaluate = {
  evaluate: {
    whole: '全部',
    Favorable_comments: '好评',
    Medium_evaluation: '中评',
    negative_comment: '差评',
    yes_img: '有图',
  },
  evaluating: {
    title: '发布评价',
    Additional: '追加评价',
    shop_pf: '商品评分',
    guige: '规格',
    evaluate_placeholder: '请输入您对该商品的评价……',
    add_img: '添加图片',
    upload_img: '上传图片',
    anonymous: '匿名发布',
    Submit: '提交',
  },
} as const

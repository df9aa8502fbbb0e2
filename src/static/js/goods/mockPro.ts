/** A sample answer for the goods page's skeleton, which shows its texts only as the lengths of grey shapes. */
export const mockPro = [
  {
    code: 200,
    message: '成功',
    data: {
      pro: { name: '不锈钢商务保温杯 便携直饮 可刻字定制', price: 168, yunfei: '包邮', volume: '1280' },
      access_id: '',
    },
  },
] as const

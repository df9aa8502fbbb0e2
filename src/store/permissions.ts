import type { Permission } from '@/platform/phone'

export interface PermissionNotice {
  title: string
  content: string
  /** The mutation that records the answer. */
  methods: `SET_${Permission}`
}

export const mapping: Record<Permission, PermissionNotice> = {
  CAMERA: {
    title: '摄像头权限使用说明',
    content:
      '为了您使用摄像头，并在传头像、写商品评论或进行其他相关操作等功能使用拍摄照片，我们需要访问您终端设备的摄像头权限',
    methods: 'SET_CAMERA',
  },
  WRITE_EXTERNAL_STORAGE: {
    title: '存储权限使用说明',
    content: '为了您在传头像、写商品评论、保存商品二维码等功能中上传和保存图片，我们需要访问您的相册。',
    methods: 'SET_WRITE_EXTERNAL_STORAGE',
  },
  CALL_PHONE: {
    title: '拨打/管理电话权限使用说明',
    content: '为了您您使用该功能联系商家或者客服等，我们需要访问你的电话权限。',
    methods: 'SET_CALL_PHONE',
  },
}

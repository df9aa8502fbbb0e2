import type { Answer } from '@/api'
import type { BusinessCard } from '@/api/account'

/** Nothing for a number that has no card. */
export function businessCard(data: Answer<'wx.staff.mobile'>['data']): BusinessCard | undefined {
  const { adminStaff, adminPosts } = data ?? {}
  return adminStaff ? { ...adminStaff, headIcon: adminStaff.headUrl, personnelPosts: adminPosts } : undefined
}

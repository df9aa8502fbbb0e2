/*
 * Shapes of the entries that lead to a route: banners, icons, zones with a subtitle, and footer
 * entries with a second, active icon.
 */
import type { PicturePath } from './values'

export interface Banner {
  id: number
  image: PicturePath
  route: string
}

export interface NavIcon {
  name: string
  image: PicturePath
  /** "在线客服" in its place means customer service. */
  route: string
  membersOnly?: boolean
}

export interface ServiceZone extends NavIcon {
  subtitle: string
}

export interface FooterEntry {
  route: string
  name: string
  icon: PicturePath
  activeIcon: PicturePath
}

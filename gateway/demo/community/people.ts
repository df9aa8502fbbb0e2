/*
 * Builds the secretariat's staff and the industry salons of the demo. Staff come from a compact
 * table of tuples, salons from a helper that fills in the shared pictures and text, and both give
 * new objects on each call.
 */
import type { Salon, StaffMember } from '../../records/community/people'
import { figure, paragraphs, pic } from '../../records/values'

const STAFF = [
  ['顾长川', 7, '秘书长 理事', '主持秘书处日常工作，负责会员发展与对外联络'],
  ['沈青岚', 3, '会长', '青岚茶业第三代掌门，商会发起人之一'],
  ['周远舟', 5, '副会长 供需委员会主任', '牵头供需对接会，三年促成合作二百余项'],
  ['苏晚晴', 4, '副秘书长', '负责活动策划与产业沙龙'],
  ['许小满', 6, '会员服务部主任', '受理入会申请，解答会员的日常问题'],
  ['陆闻溪', 2, '商城运营', '辅导会员企业开店，组织团购与营销活动'],
  ['韩立秋', 5, '法务顾问', '为会员提供合同审查与商标咨询'],
  ['叶知秋', 4, '财务主管', '管理会费与活动经费，每季度公布账目'],
  ['程一苇', 7, '宣传干事', '采写会员故事，编辑商会资讯'],
  ['温如许', 6, '行政专员', '安排会议室、接待与企业走访'],
  ['江照野', 5, '青年委员会主任', '联络青年企业家，组织参访与培训'],
  ['白鹿鸣', 3, '监事', '监督章程执行，受理会员意见'],
] as const

/**
 * The id is the place in `STAFF`, so a row put in the middle renumbers those after it. Posts are
 * separated by one space: '秘书长 理事' becomes two posts.
 */
export const createStaff = (): StaffMember[] =>
  STAFF.map(([name, avatar, posts, duty], at) => ({
    id: at + 1,
    name,
    portrait: pic(`avatar-${avatar}`),
    posts: posts.split(' '),
    profile: `<p><b>${name}</b>，${duty}。</p>${paragraphs('工作日在同禾大厦8层办公，欢迎会员来访。')}`,
  }))

const salon = (id: number, name: string, icon: string, banner: string, summary: string, storeIds: number[]): Salon => ({
  id,
  name,
  icon: pic(icon),
  banner: pic(banner),
  summary,
  introduction:
    paragraphs(`${summary}。`) + figure(pic('news-meet')) + paragraphs('每月聚会一次，由成员企业轮流做东。'),
  storeIds,
})

/**
 * The last salon has no stores, which shows a salon without members.
 */
export const createSalons = (): Salon[] => [
  salon(1, '茶饮与食品', 'teapot', 'news-tea', '从产地到茶水间，一起谈品质、包装与渠道', [1, 2, 5, 8, 10]),
  salon(2, '器物与设计', 'vase', 'news-kiln', '让手艺人与设计师坐到一张桌前', [3, 4, 7]),
  salon(3, '智能办公', 'keyboard', 'news-city', '交流办公设备与企业集采的新做法', [6, 9]),
  salon(4, '跨境出海', 'suitcase', 'news-factory', '新近成立，正在招募第一批成员', []),
]
